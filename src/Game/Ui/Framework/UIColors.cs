namespace Vyr.Ui;

/// <summary>The colours that screens use by name, and the same as tags inside texts.</summary>
public static class UIColors
{
    public const string
        WHITE_STR = "[FFFFFF]", BLACK_STR = "[000000]", GRAY_STR = "[656565]", GREEN_STR = "[339933]", YELLOW_STR = "[FFFF00]",
        ORANGE_STR = "[FF9900]", RED_STR = "[FF0033]", BLUE_STR = "[0075FF]", ResultLight_STR = "[E6CA94]", ResultDark_STR = "[7F766B]",
        BattleChatText_STR = "D2C5A8"; // without brackets: the chat line's format adds them

    public static readonly Color
        WHITE_COLOR = Color.Hex("FFFFFF"), BLACK_COLOR = Color.Hex("000000"), GRAY_COLOR = Color.Hex("656565"),
        GREEN_COLOR = Color.Hex("339933"), YELLOW_COLOR = Color.Hex("FFFF00"), ORANGE_COLOR = Color.Hex("FF9900"),
        RED_COLOR = Color.Hex("FF0033"), BLUE_COLOR = Color.Hex("0075FF"), ResultLight_COLOR = Color.Hex("E6CA94"),
        ResultDark_COLOR = Color.Hex("7F766B"), BattleChatText_COLOR = Color.Hex("D2C6A8"), CommonLabelDarkGray = Color.Hex("8C877C");
}
