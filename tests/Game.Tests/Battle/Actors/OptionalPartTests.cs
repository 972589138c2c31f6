/*
 * Attaches components by hand that the models in the content pack lack, and checks that the
 * fighter code works with them. The first test hangs a second mesh on a body and takes it through
 * the body's looks, from spawning to fading after death. The others cover the shared damage
 * manager, the search for components by type, and an animation state started by name.
 */
using static Vyr.Battle.Actors.CHARACTER_ACTION;

namespace Vyr.Tests;

/// <summary>Components that a model's template may carry, and that none of ours does.</summary>
public sealed class OptionalPartTests : FighterStage
{
    [Fact]
    public void ASecondMeshFollowsEveryLookOfTheBody()
    {
        var fighter = Remote(new(2, 0, -3));
        var body = fighter.agent!.Get<ComponentHumanRenderer>()!;
        var cape = new SceneObject("Cape", body.Object).Add<SkinnedRenderer>();
        cape.SharedMaterial = body.defaultMaterial;
        var part = body.subRenderer = cape.Object.Add<ComponentSubRenderer>();
        part.defaultMaterial = body.defaultMaterial;
        part.fadeoutMaterial = body.fadeoutMaterial;
        // The part's materials and its link to the body are in place before it is activated.
        part.Activate();
        // A new fighter first fades in; 2.1 seconds outlast that, so the default shader can be
        // expected.
        Run(2.1);
        AssertBothWear(body.DefaultShader);
        Assert.Equal(Agent.ENEMY_SEE_THROUGH, cape.Material.GetColor(ShaderParamIDs._RimColor));

        body.Highlight(true);
        AssertBothWear(body.HighlightShader);
        body.Highlight(false);
        body.SetSemivisible(true);
        AssertBothWear(body.GhostShader);
        body.SetSemivisible(false);
        AssertBothWear(body.DefaultShader);
        body.Show(false);
        Assert.False(cape.Enabled);

        Tell(fighter, ACTION_DIE);
        // The dead keep their normal look for about two seconds and only then fade, so an earlier
        // check would fail.
        Run(2.2);
        AssertBothWear(body.FadeoutShader);
        Assert.False(cape.CastsShadow);

        void AssertBothWear(Shader? shader) => Assert.All([body.Renderer!, cape], mesh => Assert.Same(shader, mesh.Material.Shader));
    }

    [Fact]
    public void ModelsThatTakeDamageShareOneDamageManager()
    {
        // An empty scene at the start proves that the one manager found below was made by the two
        // damage components.
        Assert.Empty(Scene.All<DamageManager>());
        new SceneObject("Crate").Add<ComponentDamage>();
        new SceneObject("Barrel").Add<ComponentDamage>();
        Assert.Same(DamageManager.Instance, Assert.Single(Scene.All<DamageManager>()));
    }

    [Fact]
    public void ASearchByTypeListsActiveObjectsOnceForEachComponent()
    {
        var crate = new SceneObject("Crate").Add<ComponentDamage>();
        crate.Object.Add<AnimationController>();
        new SceneObject("Hidden").Add<ComponentDamage>().Object.SetActive(false);
        // The crate's object carries two components, so its single ComponentDamage is returned
        // twice. Callers must cope with such repeats. The inactive object adds nothing.
        Assert.Equal([crate, crate], CBehaviourBase.FindObjectsOfInterface<ComponentDamage>());
    }

    [Fact]
    public void AStatePlayedByNameMovesTheModel()
    {
        var popup = Assets.Find<Template>("UIs/Effects/FloatText")!.Instantiate();
        var controller = popup.Add<AnimationController>();
        var text = popup.Find("Text")!;
        Run(0.1);
        // Adding the controller starts nothing by itself; the text stays put until a state is
        // played.
        Assert.Equal(0, text.LocalPosition.Y);
        controller.Play("Hit");
        Run(0.3);
        Assert.InRange(text.LocalPosition.Y, 30, 40);
    }
}
