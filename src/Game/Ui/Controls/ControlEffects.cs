namespace Vyr.Ui;

/// <summary>The battle's interface effects, as the controls use them: centred on a control, at its scale.</summary>
internal static class ControlEffects
{
    public static void Play(ResBattleUIEffectConst.BattleUIEffectEnum effect, SceneObject control)
    {
        if (BattleDataMgr.instance is not { } battle) return;
        battle.battleUIEffectMgr.UIEffectPlay(battle.resBattleUIEffectConst.battleUIEffect[effect], Vector3.Zero, control, true);
    }
}
