// The game itself never runs this: content/Lua/Results shows its results. See "Names that are fixed" in docs/architecture.md.
using Newtonsoft.Json.Linq;
using Vyr.Content;

namespace Vyr.Ui;

/// <summary>A player on the result of two camps: kills or damage, and the titles earned.</summary>
public sealed class ResultPlayerRender : ResultPlayerRow<JToken>
{
    private const int EscapeTitle = 0;

    public Sprite headIcon = null!;
    public Button addFriendBtn = null!;
    public Label playerNameTxt = null!;
    public SceneObject dataObj = null!;
    public Label killNumTxt = null!, dieNumTxt = null!, assistNumTxt = null!;
    public SceneObject overviewsObj = null!;
    public Label attackNumTxt = null!, defenceNumTxt = null!;
    public Grid titleGrid = null!;
    public TextureWidget titleIcon = null!;
    public SceneObject normalBg = null!;
    public Sprite itemBg = null!;
    public SceneObject selfBg = null!;

    public void ChangeDataShow(bool showsData)
    {
        dataObj.SetActive(showsData);
        overviewsObj.SetActive(!showsData);
    }

    protected override void WhenStarted() => UiEvents.Of(addFriendBtn.Object).Click.Add(AddFriend);

    protected override void commitData(JToken data)
    {
        var player = PlayerRenderData.From(data);
        var isKnown = ShowPlayer(player, headIcon, playerNameTxt);
        var isSelf = isKnown && player.CheckIsSelfShow();
        normalBg.SetActive(!isSelf);
        selfBg.SetActive(isSelf);
        if (isKnown)
            Tint(isSelf, playerNameTxt, killNumTxt, dieNumTxt, assistNumTxt, attackNumTxt, defenceNumTxt);
        if (isKnown && !isSelf)
            itemBg.Color = StatsPlayerRender.RowColorOf((uint)player.Camp);

        killNumTxt.Text = $"{player.KillNum}";
        dieNumTxt.Text = $"{player.DeadNum}";
        assistNumTxt.Text = $"{player.AssistsTimes}";
        attackNumTxt.Text = $"{player.GetTotalDamage()}";
        defenceNumTxt.Text = $"{player.BearDamage}";

        if (player.GetTitleIconId() is not { } titles)
            return;
        if (player.Escape)
            titles.Add(EscapeTitle);
        foreach (var title in titles)
        {
            var icon = titleIcon.Object.Clone(titleGrid.Object);
            icon.SetActive(true);
            icon.Get<TextureWidget>()!.Picture = Asset.Load<Texture>($"Textures/Title/Title_{title}");
        }
    }
}
