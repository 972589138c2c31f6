namespace Engine;

/// <summary>Centres the object in its scroll view when it is clicked.</summary>
public sealed class CenterOnClick : Component
{
    protected internal override void WhenCreated() => Object.GetOrAdd<TouchArea>();

    internal void OnClick()
    {
        if (Object.GetInParents<ScrollView>() is not { } view)
            return;
        var offset = view.Panel.LocalRect.Center - UiBounds.Of(Object, view.Object).Center;
        if (view.Movement == ScrollMovement.Vertical)
            offset.X = 0;
        if (view.Movement == ScrollMovement.Horizontal)
            offset.Y = 0;
        SpringPanel.Begin(view.Object, view.Object.LocalPosition + new Vector3(offset, 0));
    }
}
