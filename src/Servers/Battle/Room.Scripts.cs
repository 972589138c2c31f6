using System.Globalization;
using System.Text.RegularExpressions;

namespace Vyr.Servers.Battle;

// A room never runs a client's code. In a development game it recognises the one script that the console writes, and does what that means.
internal sealed partial class Room
{
    [GeneratedRegex(
        @"trigger_id = (\d{1,9})\}.*loc\.x \+ (-?\d{1,3});.*loc\.y \+ (-?\d{1,3});.*AddDynamicTrigger", RegexOptions.Singleline)]
    private static partial Regex AddTriggerScript { get; }

    private string AnswerScript(RoomConnection client, string script)
    {
        if (!Order.HasDeveloperCommands)
            return "This server runs no scripts.";
        if (client.Stage != ClientStage.Playing || AddTriggerScript.Match(script) is not { Success: true } match)
            return "This server only adds triggers, with gm_t";
        if (!Tables.Triggers.ContainsKey(Number(1)))
            return "No such trigger";

        var place = Field.NearestFree(client.Fighter.Position + new Vector2(Number(2), Number(3)), radius: 0.3f);
        return $"Added trigger {Triggers.Drop(Number(1), place).Id}";

        int Number(int group) => int.Parse(match.Groups[group].ValueSpan, CultureInfo.InvariantCulture);
    }
}
