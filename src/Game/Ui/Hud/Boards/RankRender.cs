using Vyr.Battle;

namespace Vyr.Ui;

/// <summary>A player's row in the live ranking.</summary>
public sealed class RankRender : Component
{
    private const float MedalScale = 0.5f;

    private static readonly string[] Medals = ["Main_bg_rankone", "Main_bg_ranktwo", "Main_bg_rankthree"];

    /// <summary>The local player's background, and everybody else's.</summary>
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

    /// <summary>A medal for the first three, the number in a box for the rest.</summary>
    internal static void ShowRank(uint rank, Sprite medal, SceneObject box, Label number)
    {
        var hasMedal = rank > 0 && rank <= Medals.Length;
        medal.Object.SetActive(hasMedal);
        box.SetActive(rank > Medals.Length);
        number.Text = rank.ToString();
        if (!hasMedal) return;
        medal.SpriteName = Medals[rank - 1];
        medal.MakePixelPerfect();
        medal.Object.LocalScale = new(MedalScale);
    }

    private void CommitData()
    {
        if (StatsData is not { } entry) return;
        var isLocal = HudRoom.IsLocalPlayer(entry.fightId);
        bg.Object.SetActive(isLocal);
        otherBg.Object.SetActive(!isLocal);
        otherBg.SpriteName = index % 2 == 1 ? "Main_bg_rankitemodd" : "Main_bg_rankitemeven";
        ShowRank(RankNum, icon, rankObj, rankNumTxt);
        playerNameTxt.Text = HudText.Name(entry.playerName);
        dataTxt.Text = entry.exp.ToString();
        if (HudText.HeroIcon(entry) is not { } head) return;
        heroSign.SpriteName = head;
        heroSign.MakePixelPerfect();
    }
}
