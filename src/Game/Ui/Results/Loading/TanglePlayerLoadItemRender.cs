using Vyr.Battle;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>The loading card of a battle of up to four camps, in its camp's colour. Its seat may be free or closed.</summary>
public sealed class TanglePlayerLoadItemRender : LoadingCard
{
    /// <summary>Blue, purple, green and red, for the seen camps 1 to 4.</summary>
    private static readonly Color[] CampColors =
        [new(0.22f, 0.42f, 0.671f), new(0.765f, 0.278f, 0.871f), new(0.196f, 0.529f, 0.345f), new(0.671f, 0.271f, 0.263f)];

    public SceneObject busyObj = null!;
    public SceneObject freeObj = null!;
    public SceneObject closeObj = null!;
    public Sprite frame = null!;
    public Label freeContent = null!;
    public SceneObject noSelObj = null!;
    public Sprite countryIcon = null!;
    public Sprite? namePlate;
    public int CampId;

    protected override object? StepWait => null;

    public override void commitData()
    {
        if (data == null)
            return;
        if (CampId >= 1 && CampId <= CampColors.Length)
        {
            frame.Color = CampColors[CampId - 1];
            TintName(frame.Color);
        }
        ShowStatus((SeatStatus)data.Status);

        var player = data.Player ?? new();
        var hero = HeroCfgMgr.instance.GetConfig(player.HeroId);
        heroBg!.Object.SetActive(player.HeroId > 0);
        noSelObj.SetActive(player.HeroId < 1);
        if (player.HeroId > 0)
        {
            var skin = player.Skin > 0 ? player.Skin : hero?.DefaultSkin;
            if (skin != null)
                heroBg.Picture = LoadPicture(heroBgPath + skin);
            countryIcon.SpriteName = $"Country_{player.CountryImgId}";
        }
        if (hero != null)
            NameAfterHero(player, hero.Name);
        playerName!.Text = HudText.Name(player.Name);
        if (!IsHero)
            return;
        TintName(UIColors.ResultLight_COLOR);
        namePlate?.Color = UiTheme.Deep;
    }

    private void ShowStatus(SeatStatus status)
    {
        switch (status)
        {
            case SeatStatus.Taken or SeatStatus.Ready:
                busyObj.SetActive(true);
                break;
            case SeatStatus.Closed:
                closeObj.SetActive(true);
                break;
            case SeatStatus.Free:
                freeObj.SetActive(true);
                freeContent.Text = Language.GetValue("TangledLoad_01") ?? "";
                break;
        }
    }

    private void TintName(Color color)
    {
        playerName!.Color = color;
        playerName.EffectColor = color;
    }
}
