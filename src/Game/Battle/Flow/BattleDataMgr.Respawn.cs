using Vyr.Battle.Actors;
using Vyr.Battle.Skills;
using Vyr.Protocol;

namespace Vyr.Battle.Flow;

/// <summary>Respawns: after the wait, perhaps as another hero, or on the spot through a rebirth buff.</summary>
public sealed partial class BattleDataMgr
{
    /// <summary>By unit id: hero changes that the server accepted, and that take effect at the next respawn.</summary>
    private readonly Dictionary<uint, (uint HeroId, OutPlayerInfo Info)> heroChanges = [];

    public void SendChangeHeroRequest(uint heroId, uint skinId, uint pageId) =>
        Send(new InChangeHero { heroId = heroId, skinId = skinId, pageId = pageId });

    public void ShowRelivePanel(OutRelive data)
    {
        if (!IsLocal(data.playerId))
            return;
        ShowCountDown(Math.Max(data.timeStamp, 0), CountDownType.reliveCountDown);
        if (data.timeStamp <= 0)
            IBattleScreen.Current.RestorePages();
    }

    public void CharacterRelive(OutReliveInfo data)
    {
        if (FindFighter(data.playerId) is not { } fighter)
            return;
        if (fighter == BattleHero)
        {
            if (fighter.IsChaoticBattle)
                IBattleScreen.Current.Close(BattlePanel.Death);
            ShowCountDown(0, CountDownType.reliveCountDown);
        }
        if (heroChanges.Remove(data.playerId, out var change) && ChangeHero(fighter, change.Info) is { } changed)
        {
            fighter = changed;
            GetCharacterStats(fighter.fightId)?.heroId = (int)change.HeroId;
        }
        GiveInput(fighter, CHARACTER_ACTION.ACTION_REBORN, Ground(data.locX, data.locY));
    }

    public void OnBuffRebornCountDown(OutReborn data)
    {
        if (IsLocal(data.playerId))
        {
            if (data.timeStamp < 1)
                return;
            ShowCountDown(0, CountDownType.reliveCountDown);
        }
        GiveInput(FindFighter(data.playerId), CHARACTER_ACTION.ACTION_FAKEDEATH);
    }

    public void OnBuffReborn(OutRebornInfo data)
    {
        if (IsLocal(data.playerId))
        {
            ShowCountDown(0, CountDownType.reliveCountDown);
            IBattleScreen.Current.RestorePages();
        }
        GiveInput(FindFighter(data.playerId), CHARACTER_ACTION.ACTION_REBORN, Ground(data.locX, data.locY), data: (int)data.hp);
    }

    private void onChangeHero(OutChangeHero data)
    {
        if (BattleHero != null)
            heroChanges[data.playerId] = (data.heroId, data.info);
    }

    /// <summary>Null when the record makes no fighter; the old one then stays.</summary>
    private BattleCharacterBase? ChangeHero(BattleCharacterBase old, OutPlayerInfo info)
    {
        var unitId = old.unitId;
        AgentsAttributeManager.RemoveAllBuff(old, null);
        removeCharacterBuffActive(old);
        mapCharacters.Remove(unitId);
        InitCharacters(info);
        if (FindFighter(unitId) is not { } fighter || fighter == old)
        {
            if (old is BattleHero kept)
                BattleHero = kept;
            else
                mapCharacters[unitId] = old;
            return null;
        }

        fighter.health = 0;
        fighter.position = old.agent.OrNull()?.Position ?? old.position;
        fighter.InitModel();
        if (fighter is BattleHero hero && old is BattleHero previous)
        {
            FollowWithCamera(hero);
            ChangeHeroEvent(previous);
            hero.resetSkillStatus();
        }
        old.Destroy();
        return fighter;
    }
}
