using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Map;
using Vyr.Battle.Skills;
using Vyr.Rendering;

namespace Vyr.Ui;

// What happens to the fighter, turned into changes of its bar and into floating numbers.
public sealed partial class Health
{
    private bool isBlinded;

    public void HandleHP(BattleCharacterBase character) => data = character;

    public void HandleActoin(AgentAction action)
    {
        switch (action)
        {
            case AgentActionInjury injury:
                OnDamage(injury.attacker, injury.dir);
                Bar?.BloodDelayShow(injury.damage);
                if (owner.IsVisible)
                    ShowDamageNumber(injury);
                break;
            case AgentActionHeal heal:
                Bar?.BloodDelayResetShow();
                if (owner.IsVisible && heal.HealAmount != 0)
                    Bar?.onBattleFloatNumShow(FloatEntryType.be_Normal_Treat, heal.HealAmount, Vector3.Zero, isShow, attacker: null);
                break;
            case AgentActionExpUpdate or AgentActionLevelUpdate:
                data = owner.agentLogicData;
                break;
            case AgentActionReload:
                data = owner.agentLogicData;
                Bar?.UpdateReloadTime();
                break;
            case AgentActionReloadLeave:
                Bar?.OnTweenReloadIconScale();
                Bar?.Reset();
                break;
            case AgentActionResetStatus or AgentActionReborn:
                Bar?.Reset();
                Bar?.ResetHideZoneSign();
                Bar?.HideChargeSld();
                data = owner.agentLogicData;
                hide = false;
                break;
            case AgentActionDiscardMecha or AgentActionFakeDeath:
                Bar?.HideDurationTime();
                break;
            case AgentActionDeath:
                dead = true;
                Bar?.HideDurationTime();
                break;
            case AgentActionSniperAim:
                Bar?.ShowChargeSld();
                break;
            case AgentActionSniperAimLeave or AgentActionFire or AgentActionFireLeave:
                Bar?.HideChargeSld();
                break;
        }
    }

    public void OnDamage(BaseObject? attacker, Vector3 dir)
    {
        if (Agent.IsValidTarget(owner))
            BattleFXMgr.Instance?.Bleeding(attacker?.agent, owner, dir);
    }

    public void onBattleRoundEnd(byte winCamp) => Bar?.onBattleRoundEnd();

    public void updateShowRoomBombOwner(RoomBombData? roomBombData) => Bar?.UpdateShowRoomBombOwner(roomBombData);

    public void HideEvent(bool value) => Bar?.HideZoneSignShow(value);

    public void handleSkillBuffEffectActive(SkillEffectData buff)
    {
        if (owner.IsOwner && buff.EffectType == SkillEffectType.Blind)
            SetBlinded(true);
    }

    public void handleSkillBuffEffectDeactive(SkillEffectData buff)
    {
        if (!owner.IsOwner || buff.EffectType != SkillEffectType.Blind || Fighter is not { } fighter)
            return;
        // The buff that ends is still in the list; another one may outlast it.
        SetBlinded(fighter.buffList.Values.Any(other => other != buff && other.EffectType == SkillEffectType.Blind));
    }

    /// <summary>A blinded player sees no bars at all.</summary>
    private void SetBlinded(bool value)
    {
        isBlinded = value;
        CUIRoot.instance.OrNull()?.HealthBarRoot.OrNull()?.SetActive(!value);
    }

    private void ShowDamageNumber(AgentActionInjury injury)
    {
        var (type, dir) = injury.inflictor switch
        {
            SkillEffectData { Owner: SkillData { IsItemSkill: true } } => (FloatEntryType.be_Normal_Currency_CritAttacked, Vector3.Zero),
            SkillEffectData { Owner: SkillData } => (FloatEntryType.be_Skill_Attacked, injury.dir),
            _ when injury.isCrit => (FloatEntryType.be_Normal_Currency_CritAttacked, injury.dir),
            _ => (FloatEntryType.be_Normal_Currency_Attacked, injury.dir),
        };
        // A boss's bar never shows, but its numbers do.
        Bar?.onBattleFloatNumShow(type, injury.damage, dir, isShow || isBoss, injury.attacker);
    }
}
