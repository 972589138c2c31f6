using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Battle.Skills;

namespace Vyr.Lobby;

/// <summary>Signals from the battle to its pages, which keep the two from depending on each other.</summary>
public sealed partial class Model
{
    /// <summary>Seconds of a count-down.</summary>
    public Signal<int, CountDownType> BattleInfo => field ??= new();

    public Signal DelayTime => field ??= new();
    public Signal PlayBattleStateBgm => field ??= new();
    public Signal<ChatItemRenderData> ShowBattleMessage => field ??= new();

    /// <summary>The killer's and the victim's unit ids, and whether the killer is the local hero.</summary>
    public Signal<TitleWordEnum, uint, uint, bool> ShowTitleWord => field ??= new();

    public Signal<Character?, Character?> UpdateBattleScore => field ??= new();
    public Signal UpdateRoundTime => field ??= new();
    public Signal<RoomBombData> RoomBombStatusUpdate => field ??= new();
    public Signal ReleaseJoyStick => field ??= new();

    /// <summary>The camp that won.</summary>
    public Signal<byte> BattleRoundEnd => field ??= new();

    /// <summary>An effect shows the enemies on the minimap, or ends.</summary>
    public Signal<bool> UpdateMiniMapInvestigateStatus => field ??= new();

    /// <summary>The quick message, and the fight id of its sender.</summary>
    public Signal<int, string> ShowTeamFastCommandTitleWord => field ??= new();

    public Signal BattleExpUpdate => field ??= new();
    public Signal ResourceDataInited => field ??= new();
    public Signal OpenWorldMap => field ??= new();
    public Signal<uint> ChangeCurrentAreaStatus => field ??= new();

    /// <summary>Floating text above an object, with an offset.</summary>
    public Signal<SceneObject, E_FlyTextType, string, Vector3> BattleHeroTipsUpdate => field ??= new();

    public Signal<Npc> Boss => field ??= new();

    /// <summary>The buff's source, its carrier, and the buff.</summary>
    public Signal<BaseObject?, BattleCharacterBase, SkillEffectData> AddMapBuffInfo => field ??= new();

    public Signal<BattleCharacterBase, uint> RemoveMapBuffInfo => field ??= new();
}
