using Vyr.Battle.Skills;
using Vyr.Ui;

namespace Vyr.Tutorial;

// The first time that the hero gains something, a beam flies to the part of the HUD that shows it.
public sealed partial class NewbieBattleShow
{
    // In the interface's world units.
    private const float BeamTangent = 0.15f, BeamSpeed = 2.5f;

    private static readonly Vector2[] BuffPath = [new(0, 0), new(-261, 122), new(-382, 492), new(-316, 358)];
    private static readonly Vector2[] ScorePath = [new(183, 32), new(-28, 135), new(-76, 362), new(339, 584)];

    private BezierMover bezierMover = null!;

    /// <summary>The tip that counts as shown when the beam lands.</summary>
    private string? nowGuideName;

    /// <summary>Shown when the beam lands.</summary>
    private SceneObject? effectObj;

    /// <param name="effectGo">The score's own effect.</param>
    public void MoveScoreEffect(SceneObject effectGo)
    {
        effectObj = effectGo;
        Fly("Shield", ScorePath);
    }

    private void FindBeams()
    {
        bezierMover = Child<BezierMover>("EffectObj");
        bezierMover.tangentLengths = BeamTangent;
        bezierMover.speed = BeamSpeed;
        StopBeams();
    }

    private void OnHeroBuff(SkillEffectData buff)
    {
        var skillId = (buff.Owner as SkillData)?.ConfigData?.SkillId;
        if (skillId == NewbieBasicData.ShieldSkillId)
            FlyOnce(NewbieBasicData.shieldBuff, "Shield", BuffPath);
        else if (skillId == NewbieBasicData.SpeedSkillId)
            FlyOnce(NewbieBasicData.accelerateBuff, "Accelerate", BuffPath);
    }

    /// <summary>The button moves with the window's shape and the player's button size, so it is asked first.</summary>
    private void FlyGrenade()
    {
        var button = CUIJoyStickPanel.instance?.m_ItemSkillCtrl.Object.Position ?? NewbieBasicData.Instance().ItemSkillPosition;
        FlyOnce(NewbieBasicData.pickUpGrenade, "Grenade", [new(0, 0), new(35, 177), OnPage(button), new(310, -207)]);
    }

    private bool FlyTalent() => FlyOnce(NewbieBasicData.ioTalent, "Talent",
        [OnPage(NewbieBasicData.Instance().IoTalentPosition), new(200, 197), new(0, 45), new(8, -44)]);

    private void FlyExperience() => FlyOnce(NewbieBasicData.expUpdate, "Experience",
        [new(0, 0), new(62, 218), OnPage(NewbieBasicData.Instance().PlayerInfoPosition), new(-37, -263)]);

    private Vector2 OnPage(Vector3 world) => gameObject!.ToLocal(world).AsVector2();

    private bool FlyOnce(string key, string beam, ReadOnlySpan<Vector2> path)
    {
        if (HasShown(key))
            return false;
        nowGuideName = key;
        Fly(beam, path);
        return true;
    }

    /// <param name="path">The beam lands at the third point; the fourth only shapes the curve.</param>
    private void Fly(string beam, ReadOnlySpan<Vector2> path)
    {
        StopBeams();
        for (var i = 0; i < path.Length; i++)
            bezierMover.points[i].LocalPosition = new(path[i], 0);
        bezierMover.Object.LocalPosition = new(path[0], 0);
        bezierMover.pt = 0;
        bezierMover.time = 0;
        bezierMover.Enabled = true;
        Child("EffectObj/Guide_Beam_" + beam).SetActive(true);
    }

    private void LandBeam()
    {
        if (!bezierMover.Enabled || bezierMover.pt < bezierMover.points.Length - 2)
            return;
        StopBeams();
        effectObj.OrNull()?.SetActive(true);
        if (nowGuideName != null)
            FinishState(nowGuideName);
        effectObj = null;
        nowGuideName = null;
    }

    private void StopBeams()
    {
        bezierMover.Enabled = false;
        foreach (var beam in bezierMover.Object.Children)
            beam.SetActive(false);
    }
}
