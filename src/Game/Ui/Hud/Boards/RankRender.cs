using Vyr.Battle.Flow;

namespace Vyr.Ui;

/// <summary>A player's row in the live ranking.</summary>
public sealed class RankRender : Component
{
    private const float MedalScale = 0.5f;

    private static readonly string[] Medals = ["Main_bg_rankone", "Main_bg_ranktwo", "Main_bg_rankthree"];

    /// <summary>The backgrounds of the local player's row and of the other rows.</summary>
    public Sprite bg = null!, otherBg = null!;

    public Sprite icon = null!, heroSign = null!;
    public Label playerNameTxt = null!, dataTxt = null!, rankNumTxt = null!;
    public SceneObject rankObj = null!;
    [NotAuthored] public int index;

    /// <summary>0 shows no rank.</summary>
    public uint RankNum { get; set; }

    public StatsCharacterBase? StatsData
    {
        get;
        set
        {
            field = value;
            CommitData();
        }
    }

    /// <summary>The sprite for one of the first three places; null for any other.</summary>
    internal static string? MedalOf(int rank) => Medals.ElementAtOrDefault(rank - 1);

    /// <summary>A medal for the first three, the number in a box for the rest.</summary>
    internal static void ShowRank(uint rank, Sprite medal, SceneObject box, Label number)
    {
        var sprite = MedalOf((int)rank);
        medal.Object.SetActive(sprite != null);
        box.SetActive(rank > Medals.Length);
        number.Text = rank.ToString();
        if (sprite == null)
            return;
        medal.SpriteName = sprite;
        medal.MakePixelPerfect();
        medal.Object.LocalScale = new(MedalScale);
    }

    private void CommitData()
    {
        if (StatsData is not { } entry)
            return;
        var isLocal = HudRoom.IsLocalPlayer(entry.fightId);
        bg.Object.SetActive(isLocal);
        otherBg.Object.SetActive(!isLocal);
        otherBg.SpriteName = index % 2 == 1 ? "Main_bg_rankitemodd" : "Main_bg_rankitemeven";
        ShowRank(RankNum, icon, rankObj, rankNumTxt);
        playerNameTxt.Text = HudText.Name(entry.playerName);
        dataTxt.Text = entry.exp.ToString();
        if (HudText.HeroIcon(entry) is not { } head)
            return;
        heroSign.SpriteName = head;
        heroSign.MakePixelPerfect();
    }
}
