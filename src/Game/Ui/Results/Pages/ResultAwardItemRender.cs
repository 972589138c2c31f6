// The game itself never runs this: content/Lua/Results shows its results. See "Names that are fixed" in docs/architecture.md.
using Newtonsoft.Json.Linq;
using Vyr.Battle;
using Vyr.Content;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>One reward on a result page: an item by its picture, anything else by its icon and amount.</summary>
public sealed class ResultAwardItemRender : ResultRow<JToken>
{
    public Label? awardTitleTxt;
    public TextureWidget awardIcon = null!;
    public Sprite awardPart = null!;
    public Label awardCountLbl = null!;

    public int awardCount { get; private set; }

    protected override void commitData(JToken data)
    {
        var type = data["type"].AsInt;
        var isItem = type == (int)GoodsType.Item;
        awardCount = data["count"].AsInt;
        awardPart.Object.SetActive(isItem);
        awardIcon.Object.SetActive(!isItem);
        awardCountLbl.Object.SetActive(!isItem);
        if (isItem)
        {
            awardPart.SpriteName = ResultPage.ItemSprite(data);
            return;
        }
        awardIcon.Picture = Asset.Load<Texture>($"Textures/Items/Award_{type}");
        awardTitleTxt?.Text = Language.GetValue($"ResultUI_{type}") ?? "";
        awardCountLbl.Text = $"+{awardCount}";
    }
}
