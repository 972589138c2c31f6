namespace Showcase.Scenes;

/// <summary>The real HUD pages of one mode over fighters that walk in circles and hit each other.</summary>
public abstract class HudScene(int mapRow) : IShowcaseScene
{
    public abstract string About { get; }

    /// <summary>Without bodies and ground, a frame costs what the HUD costs.</summary>
    protected virtual bool IsBare => false;

    public void Open()
    {
        AtOnce.LoadTables();
        var stage = new HudStage(mapRow);
        HudStage.Show<CUIBattleCommonInfo>();
        HudStage.Show<CUIFloatNumber>();
        Stage(stage);
        Model.instance().UpdateRoundTime.Dispatch();
        new SceneObject("Skirmish").Add<Sparring>().Stage = stage;
        if (IsBare)
            return;

        var ground = new SceneObject("Ground") { Position = new(0, -0.5f, 0) }.Add<MeshRenderer>();
        ground.Mesh = new(Shapes.Box(new(120, 1, 120), Color.Hex("8C8473")));
        ground.SharedMaterial = Assets.Find<Material>("Materials/Solid");
        foreach (var fighter in stage.Fighters)
            Assets.Find<ModelAsset>($"Models/Players/{fighter.configData!.Icon}")?.Instantiate(fighter.agent!.Object);
        Assets.Find<Template>("Effects/IndicatorTarget")!.Instantiate().Get<Crosshair>()!
            .Focusing(new SceneObject("Chest", stage.Fighters[7].agent!.Object) { LocalPosition = Vector3.UnitY });
    }

    private protected abstract void Stage(HudStage stage);

    /// <summary>Ten hits a second and a kill every two: a busy fight.</summary>
    private sealed class Sparring : Component
    {
        private const int FramesPerHit = 6, FramesPerKill = 120;

        private int frame;

        public HudStage Stage { get; set; } = null!;

        protected override void EachFrame()
        {
            var fighters = Stage.Fighters;
            for (var i = 0; i < fighters.Length; i++)
            {
                var (sin, cos) = MathF.SinCos(Clock.GameTime + i);
                fighters[i].agent!.Object.Position = fighters[i].position + new Vector3(sin, 0, cos);
            }
            var turn = ++frame / FramesPerHit;
            var victim = fighters[turn % fighters.Length];
            if (victim.health == 1)
                victim.health = victim.CHp;
            if (frame % FramesPerHit == 0)
                HudStage.Hit(victim, fighters[(turn + 5) % fighters.Length], Rand.Range(30, 190), turn % 4 == 0);
            if (frame % FramesPerKill == 10)
                HudStage.Kill(Stage.Hero, fighters[5 + frame / FramesPerKill % 5], inARow: 2);
        }
    }
}

public sealed class BombHud() : HudScene(801041)
{
    public override string About => "The HUD while the player defuses the bomb";

    private protected override void Stage(HudStage stage)
    {
        stage.Battle.CurrentScores = [2, 1];
        var bomb = stage.Battle.roomBombData = new(1, null, default) { Owner = stage.Hero, DigRoomBombTime = 5 };
        HudStage.Show<CUIBattleInfo>();
        bomb.Status = E_RoomBombStatus.Put;
        bomb.OperateStatus = E_Operate.DigEnter;
        HudStage.Kill(stage.Fighters[8], stage.Fighters[3]);
        HudStage.Kill(stage.Fighters[4], stage.Fighters[7]);
        stage.Fighters[1].Shield = 200;
        stage.Hero.ActionHandler.Dispatch(new AgentActionReload());
        var firstCommand = FastCommandCfgMgr.instance.ItemTable.Keys.First();
        Model.instance().ShowTeamFastCommandTitleWord.Dispatch(firstCommand, stage.Fighters[1].fightId);
    }
}

public sealed class ScoreBoardHud() : HudScene(801051)
{
    public override string About => "The score of Hold the Beach, with the score board held open";

    private protected override void Stage(HudStage stage)
    {
        stage.Battle.ResourceModeData = new();
        stage.Battle.ResourceModeData.CampScores[CAMP_ENUM.CAMP_ATTACK] = 420;
        stage.Battle.ResourceModeData.CampScores[CAMP_ENUM.CAMP_DEFENSE] = 860;
        HudStage.Stats(stage.Fighters[6]).status = StatsCharacterBase.Away;
        HudStage.Show<CUIBattleInfo>();
        HudStage.Show<CUIBattleStats>();
    }
}

public class FreeForAllHud() : HudScene(801101)
{
    public override string About => "The HUD of a free-for-all, with the ranking and a talent choice";

    private protected override void Stage(HudStage stage)
    {
        foreach (var fighter in stage.Fighters)
        {
            fighter.BattleLevel = (ushort)(4 + fighter.Id % 7);
            fighter.BattleExp = (ushort)(FightLvCfgMgr.instance[fighter.BattleLevel]!.Exp + 70);
            HudStage.Stats(fighter).exp = fighter.BattleExp;
            fighter.updateHpBar();
        }
        HudStage.Show<CUIBattleInfo>();
        HudStage.Show<CUIRankListPanel>();
        HudStage.Show<CUIPlayerInfoPanel>();
    }
}

public sealed class BossHud() : HudScene(801201)
{
    public override string About => "The HUD of a boss fight during a count-down, with float texts and the digit fonts of fly texts";

    private protected override void Stage(HudStage stage)
    {
        HudStage.Show<CUIBossBattleInfo>();
        stage.AddBoss(340001, health: 90000);
        Model.instance().BattleInfo.Dispatch(8, CountDownType.normalCountDown);

        var holder = new SceneObject(nameof(FloatTextManager));
        holder.SetActive(false);
        var texts = holder.Add<FloatTextManager>();
        texts.FloatTextPrefab = Assets.Find<Template>("UIs/Effects/FloatText");
        holder.SetActive(true);
        texts.CallEvery(0.2f, 1, () =>
        {
            texts.CreateFloatText(stage.Fighters[2].agent!.Object, "38", FloatTextManager.Hit);
            texts.CreateFloatText(stage.Fighters[6].agent!.Object, "76", FloatTextManager.Crit);
            Fly(stage.Fighters[1], FlyTextFontType.hit, "1234");
            Fly(stage.Fighters[2], FlyTextFontType.crit, "567");
            Fly(stage.Fighters[8], FlyTextFontType.recover, "+890");
        });
    }

    // The manager shows only tips, so these texts are launched by hand.
    private static void Fly(BattleCharacterBase fighter, string font, string text)
    {
        var bar = fighter.agent!.Get<Health>()!.flyTextBar;
        var fly = Assets.Find<Template>(FlyTextManager.FlyTextPrefabPaht)!.Instantiate(bar).Get<FlyTextCtrl>()!;
        fly.flyText.Font = Assets.Find<Font>(font);
        fly.flyText.FontSize = 28;
        fly.flyText.Text = text;
        fly.FlyTo(Vector3.Zero, Vector3.Zero, E_FlyTextType.tips);
    }
}
