/*
 * Tests who can see a fighter and how it is drawn: plain, as a ghost, fading or not at all. The
 * look depends on the viewer's camp, on cover, exposure and invisibility, and on the fades after
 * spawning and death. The tests set these conditions, run past or into a fade, and compare the
 * names of the shaders in use. Body and weapon are checked separately because each has its own
 * renderer.
 */
using static Vyr.Battle.Actors.CHARACTER_ACTION;

namespace Vyr.Tests;

public sealed class VisibilityTests : FighterStage
{
    /// <summary>
    /// These are the last parts of shader names, apart from Hidden, which LookOf returns for a
    /// renderer that is not visible.
    /// </summary>
    private const string Plain = "Fighter", Ghost = "Semi Visible", Fading = "Fadeout",
        FadingGhost = "Semi Visible Fadeout", Hidden = "hidden";

    private static readonly Vector3 Near = new(3, 0, -3);

    /// <summary>
    /// Team mates are never hidden, only drawn as ghosts. An enemy in cover is hidden unless
    /// exposed, and invisibility outweighs exposure.
    /// </summary>
    [Theory]
    [InlineData(1, true, false, false, Ghost)]
    [InlineData(1, false, false, true, Ghost)]
    [InlineData(2, false, false, false, Plain)]
    [InlineData(2, true, false, false, Hidden)]
    [InlineData(2, true, true, false, Ghost)]
    [InlineData(2, true, true, true, Hidden)]
    public void CoverShowsByCamp(uint camp, bool inZone, bool exposed, bool invisible, string look)
    {
        var fighter = Remote(Near, camp);
        var body = fighter.AgentHumanCtrl!;
        body.HideCount = inZone ? 1 : 0;
        body.IsExposed = exposed;
        fighter.IsInvisible = invisible;
        Run(2.1);
        Assert.Equal(look, LookOf(body.Renderer));
        Assert.Equal(look, LookOf(body.WeaponComponent!.GetCurrentWeapon()!.Renderer!));
        Assert.Equal(look != Hidden, body.Get<SilhouetteRenderer>()!.IsShown);
        // Smoke is thinned around fighters that can be seen. A gap around a hidden one would give
        // its place away.
        var smoke = Clearings.OpacityOf(body.Position + Vector3.UnitY, 0.5f, GameCamera.Instance!.CameraPosition);
        Assert.Equal(look != Hidden, smoke < 1);
        Assert.Equal(look != Hidden, Agent.IsValidTarget(body));

        body.HideCount = 0;
        fighter.IsInvisible = false;
        Run(0.1);
        Assert.Equal(Plain, LookOf(body.Renderer));
        Assert.Equal(Plain, LookOf(body.WeaponComponent.GetCurrentWeapon()!.Renderer!));
    }

    [Fact]
    public void AnInvisibleEnemyDoesNotFlashUpAsItComesIntoView()
    {
        var enemy = Remote(new(60, 0, 0));
        enemy.IsInvisible = true;
        Run(0.1);
        enemy.position = Near;
        // A single frame is all it gets, so even a brief appearance would be caught.
        Run(FrameSeconds);
        Assert.False(enemy.agent!.IsVisible);
    }

    [Fact]
    public void AFadeSurvivesCoverAndRefusesTheHighlight()
    {
        var friend = Remote(Near, camp: 1);
        var renderer = friend.AgentHumanCtrl!.Renderer;
        // This value marks when the fade began. Finding it unchanged later proves that the fade
        // went on and was not started anew.
        var start = renderer.Renderer!.Material.GetFloat(ShaderParamIDs._TimeOffs);
        Assert.False(renderer.Highlight(true));
        friend.IsInvisible = true;
        Run(0.5);
        Assert.Equal(FadingGhost, LookOf(renderer));
        friend.IsInvisible = false;
        Run(0.5);
        Assert.Equal((Fading, start), (LookOf(renderer), renderer.Renderer.Material.GetFloat(ShaderParamIDs._TimeOffs)));

        Run(1.1);
        Assert.True(renderer.Highlight(true));
        Assert.Equal(Agent.TEAMMATE_SEE_THROUGH, renderer.Renderer.Material.GetColor(ShaderParamIDs._RimColor));
        // The rim colour may only be set on the fighter's own copy; on the default material it
        // would reach other users of it.
        Assert.Equal(default, renderer.DefaultMaterial!.GetColor(ShaderParamIDs._RimColor));
    }

    [Fact]
    public void TheDeadFadeAndComeBackArmed()
    {
        var enemy = Remote(Near);
        var body = enemy.AgentHumanCtrl!;
        var gun = body.WeaponComponent!.GetCurrentWeapon()!;
        Tell(enemy, ACTION_DIE);
        // At 1.9 seconds the body still looks normal and the gun lies on the floor; 0.3 later the
        // body fades and the gun is gone.
        Run(1.9);
        Assert.Equal(Plain, LookOf(body.Renderer));
        Assert.True(gun.IsDropped);
        Assert.InRange(gun.Position.Y, -0.05f, 0.3f);
        Run(0.3);
        Assert.Equal((Fading, Hidden), (LookOf(body.Renderer), LookOf(gun.Renderer!)));

        Tell(enemy, ACTION_REBORN, place: -Near);
        Run(0.1);
        // The dropped gun left the body, so rebirth has to attach it again as well as show it.
        Assert.True(gun.IsVisible && gun.Object.GetInParents<AgentHuman>() == body);
        Run(1);
        Assert.Equal(Plain, LookOf(body.Renderer));
    }

    [Fact]
    public void AWreckedMechaReturnsToItsPool()
    {
        var mecha = Remote(Near, heroId: Atlas);
        Tell(mecha, ACTION_DISCARDMECHA);
        Run(2.4);
        Assert.NotNull(mecha.model);
        Run(0.3);
        Assert.Null(mecha.model);
        Assert.Empty(Logged);
    }

    /// <summary>
    /// Visibility is asked first because a hidden renderer still has a material, whose shader would
    /// look like a valid answer.
    /// </summary>
    private static string LookOf(ComponentRenderer body) => body.isVisible ? Path.GetFileName(body.Renderer!.Material.Shader.Name) : Hidden;
}
