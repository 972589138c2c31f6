using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>The boss's HP bar. It shows one segment at a time, with the next one's colour behind it.</summary>
public sealed class BossBloodBarCtrl : Component
{
    private static readonly Color[] bloodColorDic =
        [new(0.914f, 0.392f, 0.02f), new(0.227f, 0.576f, 0.016f), new(0.02f, 0.463f, 0.914f), new(0.565f, 0.02f, 0.914f)];

    /// <summary>Of the last segment.</summary>
    private static readonly Color defaultColor = new(0.914f, 0.02f, 0.02f);

    public ProgressBar bossBloodSlider = null!;
    public Sprite bloodForeImg = null!, bloodForeImgBg = null!;
    public Label bossBloodTxt = null!, bossBloodNum = null!;

    private readonly Subscriptions subscriptions = new();
    private readonly HashSet<Npc> followed = [];
    private Npc? boss;
    private int perBloodNum;

    protected override void WhenCreated()
    {
        var segment = GlobalVarCfgMgr.instance.GetConfig("BOSS_EACH_HP")?.VString;
        perBloodNum = int.TryParse(segment, out var health) && health > 0 ? health : int.MaxValue;
    }

    // On every showing: a boss may have come while the page was hidden.
    protected override void WhenEnabled() => SetBossInfo(boss ?? GetBossInfo());

    protected override void WhenDestroyed() => subscriptions.Clear();

    /// <summary>A boss's fight id is a prefix, "_" and the id of its row.</summary>
    public static Npc? GetBossInfo()
    {
        if (BattleDataMgr.instance is not { } battle)
            return null;
        foreach (var bossId in BattleRoomDataCtrl.instance().bossIdList ?? [])
        {
            foreach (var fighter in battle.mapCharacters.Values)
                if (fighter.fightId?.Split('_') is [_, var id] && id == bossId.ToString())
                    return fighter as Npc;
        }
        return null;
    }

    public void SetBossInfo(Npc? newBoss)
    {
        boss = newBoss ?? boss;
        if (newBoss != null && followed.Add(newBoss))
            subscriptions.Add(newBoss.HPChangeTrigger, HPChangeTrigger);
        ChangeBloodShow();
    }

    private void HPChangeTrigger(BattleCharacterBase fighter)
    {
        boss = fighter as Npc;
        ChangeBloodShow();
    }

    private void ChangeBloodShow()
    {
        bossBloodTxt.Text = boss == null ? "" : $"{boss.health}/{boss.CHp}";
        if (boss == null)
            bossBloodNum.Text = "";
        if (boss is not { CHp: > 0, health: > 0 })
        {
            bossBloodSlider.Value = 0;
            return;
        }
        perBloodNum = Math.Min(perBloodNum, boss.CHp);
        var below = (boss.health - 1) / perBloodNum;
        bossBloodSlider.Value = (float)(boss.health - perBloodNum * below) / perBloodNum;
        bloodForeImg.Color = below == 0 ? defaultColor : bloodColorDic[(below + 1) % bloodColorDic.Length];
        bloodForeImgBg.Color = bloodColorDic[below % bloodColorDic.Length];
        bloodForeImgBg.Object.SetActive(below > 0);
        bossBloodNum.Text = $"X{below + 1}";
    }
}
