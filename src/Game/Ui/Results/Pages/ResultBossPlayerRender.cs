// The game itself never runs this: content/Lua/Results shows its results. See "Names that are fixed" in docs/architecture.md.
namespace Vyr.Ui;

/// <summary>A player on the result of a boss fight: grade, share of the damage, deaths.</summary>
public sealed class ResultBossPlayerRender : ResultPlayerRow<PlayerRenderData>
{
    public SceneObject itemBg = null!, selfItemBg = null!;
    public Label scoreTxt = null!;
    public Sprite headIconImg = null!;
    public Label playerNameTxt = null!, damageRatioTxt = null!, deathTxt = null!;

    protected override void WhenStarted() => UiEvents.Of(addFriendObj).Click.Add(AddFriend);

    protected override void commitData(PlayerRenderData data)
    {
        itemBg.SetActive(!data.CheckIsSelfShow());
        selfItemBg.SetActive(data.CheckIsSelfShow());
        scoreTxt.Text = CUIBossResult.GradeOf(data);
        ShowPlayer(data, headIconImg, playerNameTxt);
        damageRatioTxt.Text = $"{data.DamagePercent}";
        deathTxt.Text = $"{data.DeadNum}";
    }
}
