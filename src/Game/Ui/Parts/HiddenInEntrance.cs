using Vyr.Rendering;

namespace Vyr.Ui;

/// <summary>Hides controls while a boss makes its entrance, when there is nothing to do but watch.</summary>
internal sealed class HiddenInEntrance : Component
{
    private UiRect controls = null!;

    protected override void WhenCreated() => controls = Get<UiRect>()!;

    protected override void AfterFrame() => controls.Alpha = BossSceneCamera.Playing == null ? 1 : 0;
}
