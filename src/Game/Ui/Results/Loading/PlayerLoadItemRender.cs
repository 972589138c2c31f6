using Vyr.Battle;
using Vyr.Battle.Flow;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>
/// The loading card of two-camp and boss battles. Without a seat it is just the local progress bar, and needs no other widget.
/// </summary>
public sealed class PlayerLoadItemRender : LoadingCard
{
    private const string blue = "[5299FA]", red = "[F46565]";
    private const string rankPath = "Textures/RankLv/RankLoad_";

    public Label heroName = null!;
    public Sprite frameBg = null!;
    public TextureWidget rankFrameBg = null!;
    public Sprite heroSign = null!;
    public Sprite heroCountryIcon = null!;
    public Sprite friendRelationSign = null!;

    protected override object StepWait => new WaitSeconds(Rand.Range(0.1f, 0.3f));

    public override void commitData()
    {
        if (data?.Player is not { HeroId: > 0 } player || LookOf(player) is not var (name, icon, skinIcon))
            return;
        if (skinIcon != null)
            heroBg!.Picture = LoadPicture(heroBgPath + skinIcon);
        heroSign.SpriteName = icon;
        heroSign.MakePixelPerfect();
        heroName.Text = name;
        NameAfterHero(player, name);
        ShowFrame(player);

        var tag = IsHero ? UIColors.ResultLight_STR : BattleDataMgr.IsEnemyCamp(player.Camp) ? red : blue;
        playerName!.Text = $"{tag}{HudText.Name(player.Name)}{HudText.End}";
        if (IsHero)
            playerName.EffectColor = UIColors.ResultLight_COLOR;
        heroCountryIcon.SpriteName = $"Country_{player.CountryImgId}";
        ShowRelationship(player.IsRobot ? null : player.Id);
    }

    /// <summary>Null when the tables don't know the hero.</summary>
    private static (string Name, string Icon, int? SkinIcon)? LookOf(BattleRoomData.PlayerData player)
    {
        if (player.IsRobot)
        {
            if (NpcHeroCfgMgr.instance.GetConfig(player.HeroId, player.NpcDifficulty) is not { } npc)
                return null;
            var skins = NpcHeroSkinCfgMgr.instance;
            return (npc.Name, npc.Icon, (skins.GetNpcSkin(npc.Id, player.Skin) ?? skins.GetNpcSkin(npc.Id, 0))?.SkinIcon);
        }
        if (HeroCfgMgr.instance.GetConfig(player.HeroId) is not { } hero)
            return null;
        var skin = SkinCfgMgr.instance.GetConfig(player.Skin) ?? SkinCfgMgr.instance.GetConfig(hero.DefaultSkin);
        return (hero.Name, hero.Icon, skin?.Icon);
    }

    /// <summary>In a ranked battle the own camp shows its ranks in place of its colour.</summary>
    private void ShowFrame(BattleRoomData.PlayerData player)
    {
        var showsRank = BattleDataMgr.battleRoomData is { FightType: (uint)FightMode.Rank } room && player.Camp == room.HeroCamp;
        var rank = showsRank ? RankInfoCfgMgr.instance.GetConfig(player.RankIndex) : null;
        frameBg.SpriteName = BattleDataMgr.IsEnemyCamp(player.Camp) ? "Main_load_red" : "Main_load_blue";
        frameBg.Object.SetActive(rank == null);
        rankFrameBg.Object.SetActive(rank != null);
        if (rank != null)
            rankFrameBg.Picture = LoadPicture(rankPath + rank.Icon);
    }

    private void ShowRelationship(string? fightId)
    {
        friendRelationSign.Object.SetActive(false);
        if (!Model.instance().friendListDatas.TryGetValue(PlayerRenderData.PlayerIdOf(fightId), out var friend))
            return;
        var isPending = (friendRelationStatus)friend.relation_status is friendRelationStatus.sendApply or friendRelationStatus.waitApply;
        if (friend.relationship_type == 0 || isPending)
            return;
        if (RelationshipCfgMgr.instance.GetRelationType(friend.relationship_type, friend.relation_point) is not { } relationship)
            return;
        friendRelationSign.Object.SetActive(true);
        friendRelationSign.SpriteName = $"RelationStatus_{relationship.RelationshipIcon}";
        friendRelationSign.MakePixelPerfect();
    }
}
