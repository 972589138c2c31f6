using Vyr.Battle.Actors;
using Vyr.Battle.Skills;

namespace Vyr.Controls;

/// <summary>
/// Where all input devices of a battle meet all consumers of input: it merges the devices' events and button states, and can pause them.
/// It lives until its scene is unloaded.
/// </summary>
public sealed partial class PlayerInputAdapter : Component
{
    private static PlayerInputAdapter? instance;

    private readonly OrderedDictionary<InputDevice, IPlayerInput> runningDevices = [];

    /// <summary>The skill that the on-screen stick aimed last; a pause ends its aim.</summary>
    private SkillData? lastSkillData;

    /// <summary>Events are dropped meanwhile; the button states stay live.</summary>
    public bool isPaused { get; private set; }

    public OnVoidHandler<Vector3> startMoving { get; } = new();
    public OnVoidHandler<Vector3> moveTowards { get; } = new();
    public OnVoidHandler<Vector3> stopMoving { get; } = new();
    public OnVoidHandler<Vector3> prepareToAim { get; } = new();
    public OnVoidHandler<Vector3> aimingAt { get; } = new();
    public OnVoidHandler<Vector3> stopAiming { get; } = new();
    public OnVoidHandler<bool> cancelAiming { get; } = new();
    public OnVoidHandler<Vector3> stopFire { get; } = new();
    public OnVoidHandler<Vector3> startFire { get; } = new();

    /// <summary>With the gun's effect id.</summary>
    public OnVoidHandler<int> changeWeapon { get; } = new();

    public OnVoidHandler startRolling { get; } = new();
    public OnVoidHandler reload { get; } = new();
    public OnVoidHandler<SkillData?> castSkill { get; } = new();
    public OnVoidHandler<bool> skillJoystickCancel { get; } = new();
    public OnVoidHandler<Vector3, SkillData?> skillJoystickStart { get; } = new();
    public OnVoidHandler<Vector3, SkillData?> skillJoystickMove { get; } = new();
    public OnVoidHandler<Vector3, SkillData?> skillJoystickStop { get; } = new();
    public OnVoidHandler putCFourBomb { get; } = new();
    public OnVoidHandler digCFourBomb { get; } = new();
    public OnVoidHandler throwCFourBomb { get; } = new();

    /// <summary>With the id of the map entity that holds the mecha.</summary>
    public OnVoidHandler<int> rideMecha { get; } = new();

    public OnVoidHandler discardMecha { get; } = new();

    public static PlayerInputAdapter GetInstance()
    {
        if (instance.IsAlive())
            return instance;
        instance = new SceneObject("PlayerInputAdapter").Add<PlayerInputAdapter>();
        instance.Stepup();
        return instance;
    }

    public void Close()
    {
        SceneObject.DestroyNow(Object);
        instance = null;
    }

    /// <summary>Pausing ends any movement and aim, and drops a skill that is being aimed. Resuming raises nothing.</summary>
    public void Pause(bool isPaused)
    {
        this.isPaused = isPaused;
        if (!isPaused)
            return;
        stopMoving.Raise(default);
        stopAiming.Raise(default);
        if (skillJoystickCancel.Count == 0)
            return;
        skillJoystickCancel.Raise(true);
        if (lastSkillData != null)
            skillJoystickStop.Raise(default, lastSkillData);
    }

    public void DisableInput(bool disable)
    {
        if (disable)
            UnRegInput();
        else
            RegInput();
    }

    public PlayerJoystickInput GetJoystickInput() => GetDevice<PlayerJoystickInput>();
    public IPlayerInput GetMFIInput() => GetDevice<MFIJoystick>();

    /// <summary>Does not register the keyboard.</summary>
    public IPlayerInput GetKeyBoardInput() => GetDevice<PlayerKeyboardInput>();

    /// <summary>The direction is the stick's own, not yet turned by the camera.</summary>
    public bool GetMoveBtnStatus(out Vector3 dir) => FirstPressed(static device => device.BtnLeftStatus, out dir);

    public bool GetFireBtnStatus(out Vector3 dir) => FirstPressed(static device => device.BtnRightStatus, out dir);
    public bool GetAutoFireStatus(out Vector3 dir) => FirstPressed(static device => device.BtnAutoFireStatus, out dir);
    public bool GetSkillJoystickStatus(out Vector3 dir) => FirstPressed(static device => device.SkillJoystickStatus, out dir);
    public bool GetGrenadeJoystickStatus(out Vector3 dir) => FirstPressed(static device => device.GrenadeJoystickStatus, out dir);
    public bool GetRollBtnStatus(out Vector3 dir) => FirstPressed(static device => device.BtnRollStatus, out dir);
    public bool GetReloadBtnStatus(out Vector3 dir) => FirstPressed(static device => device.BtnReloadStatus, out dir);

    private T GetDevice<T>() where T : PlayerInputDevice, new()
    {
        var device = Object.GetOrAdd<T>();
        device.Stepup();
        return device;
    }

    private bool FirstPressed(Func<IPlayerInput, BtnStatus> read, out Vector3 dir)
    {
        foreach (var (_, device) in runningDevices)
        {
            if (read(device) is not { isPressed: true } status)
                continue;
            dir = status.dir;
            return true;
        }
        dir = default;
        return false;
    }
}
