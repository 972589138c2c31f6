using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Skills;
using Vyr.Controls;
using Vyr.Tables;
using Vyr.Tutorial;

namespace Vyr.Ui;

/// <summary>Draws the player info panel and offers the open talent choices, one level after the other.</summary>
public sealed class CharacterInfoPanelCtrl : Component
{
    private const int TopLevel = 16, MostExp = 99999, FirstChoiceLevel = 2, CardCount = 2;
    private const float HurtFraction = 0.5f, CriticalFraction = 0.3f;
    private const string NoOption = "0";

    private static readonly Color talentGold = Color.FromBytes(236, 201, 108), talentWhite = Color.White;

    public ProgressBar bloodSld = null!, expSld = null!;
    public Sprite bloodSprite = null!, talentBg = null!;
    public Label lv = null!, expLabel = null!, talentTxt = null!;
    public Button talentBtn = null!;
    public SceneObject ioTalentPanel = null!, ioTalentItem = null!, tipsObj = null!, expEffectObj = null!;
    public Grid ioTalentGrid = null!;
    public ParticleSystem extEffect = null!;

    /// <summary>By battle level, in the table's order.</summary>
    private readonly OrderedDictionary<int, GrowTalentData> growTalentDic = [];

    private readonly Dictionary<int, TalentItem> ioTalentItemDic = [];
    private (int Level, int Exp, int NextLevelExp)? shownGrowth;
    private bool istalentShow = true;

    public Vector3 PlayerInfoPos() => tipsObj.Position;

    public Vector3 TalentPos() => ioTalentPanel.Position;

    public void refreshHealth(BattleCharacterBase hero)
    {
        if (BattleDataMgr.battleRoomData != null)
            Object.SetActive(HudRoom.IsFreeForAll);
        bloodSld.Value = (float)hero.health / hero.CHp;
        bloodSprite.SpriteName = bloodSld.Value switch
        {
            < CriticalFraction => "Main_bg_redbloodprocess",
            <= HurtFraction => "Main_bg_yellowbloodprocess",
            _ => "Main_bg_greenbloodprocess",
        };

        // Every hit comes through here, and none of them changes the texts.
        (int, int, int) growth = (hero.BattleLevel, hero.BattleExp, hero.BattleCurrentMaxExp);
        if (growth == shownGrowth)
            return;
        shownGrowth = growth;
        lv.Text = HudRoom.IsFreeForAll ? Language.GetValue("BattleRoom_13") + hero.BattleLevel : hero.level.ToString();
        var levelStart = FightLvCfgMgr.instance.GetConfig(hero.BattleLevel)?.Exp ?? 0;
        var gained = hero.BattleExp - levelStart;
        var needed = hero.BattleCurrentMaxExp - levelStart;
        var isAtTop = hero.BattleLevel == TopLevel && gained >= 0 || needed <= 0;
        expSld.Value = isAtTop ? 1 : (float)gained / needed;
        expLabel.Text = $"{gained}/{(isAtTop ? MostExp : needed)}";
    }

    public void playerEffect() => NewbieBasicData.Instance().PlayAfterTip(NewbieBasicData.expUpdate, this, ShowEffect);

    public void ShowEffect()
    {
        expEffectObj.SetActive(true);
        extEffect.Play();
    }

    public void InitIOTalent(BattleCharacterBase hero)
    {
        talentTxt.Text = Language.GetValue("TalentUI_Sel");
        talentBtn.Clicked.Set(IOTalentShow);
        var heroId = BattleDataMgr.battleRoomData?.GetHeroIdByPlayerId(hero.fightId);
        foreach (var row in FightHeroGrowCfgMgr.instance.ItemTable.Values)
            if (row.HeroId == heroId)
                growTalentDic.TryAdd(row.Level, new() { configData = row });
        refreshIOTalent(hero);
    }

    /// <summary>Marks the choices that the server has confirmed, and offers the next.</summary>
    public void refreshIOTalent(BattleCharacterBase hero)
    {
        // Pairs of level and card.
        var confirmed = BattleDataMgr.instance?.IOChoiceTalentDic?.GetValueOrDefault(hero.unitId) ?? [];
        for (var i = 0; i < confirmed.Count; i += 2)
            growTalentDic.GetValueOrDefault(confirmed[i])?.isChoice = true;
        ShowTalentSel(hero);
    }

    public void ShowTalentSel(BattleCharacterBase hero)
    {
        var canChoose = hero.HeroType != E_HeroType.Mecha && hero.BattleLevel >= FirstChoiceLevel;
        var open = growTalentDic.Values.FirstOrDefault(level => !level.isChoice && Offers(level.configData, hero.BattleLevel));
        if (!canChoose || open == null)
        {
            HideTalentSel();
            return;
        }
        ioTalentPanel.SetActive(true);
        for (var index = 1; index <= CardCount; index++)
        {
            if (!ioTalentItemDic.TryGetValue(index, out var card))
            {
                ioTalentItemDic[index] = card = EngineUtil.Instantiate(ioTalentItem, ioTalentGrid.Object)!.Get<TalentItem>()!;
                card.index = index;
                card.Name = $"Talent{index}";
                var keyCap = card.Object.GetInChildren<KeyCap>(includeInactive: true);
                keyCap?.command = index == 1 ? BattleCommand.Talent1 : BattleCommand.Talent2;
            }
            card.ConfigData = open.configData;
        }
        ioTalentGrid.Reposition();
    }

    public void HideTalentSel() => ioTalentPanel.SetActive(false);

    public void IOTalentShow()
    {
        istalentShow = !istalentShow;
        ioTalentGrid.Object.SetActive(istalentShow);
        talentBg.Color = istalentShow ? talentGold : talentWhite;
    }

    private static bool Offers(FightHeroGrowVo? row, int battleLevel) =>
        row != null && row.Level <= battleLevel && (row.TalentGrow1 != NoOption || row.TalentGrow2 != NoOption);
}
