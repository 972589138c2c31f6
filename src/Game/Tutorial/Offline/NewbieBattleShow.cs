namespace Vyr.Tutorial;

/// <summary>The page of a lesson's tips.</summary>
public sealed partial class NewbieBattleShow : CUIPage
{
    /// <summary>Null outside a lesson.</summary>
    public static NewbieBattleShow? instance { get; private set; }

    public void HideNewbieTips() => gameObject.OrNull()?.SetActive(false);

    public void ShowMapEntityTips(int id, MapEntity? entity) { }

    public void MoveScoreEffect(SceneObject effect) => effect.SetActive(true);
}
