/*
 * Copies single values from the lobby's messages to the loaded player; a message without its value
 * changes nothing. Model registers these handlers with MsgM, which passes the command itself on to
 * the scripts afterwards.
 */
using Newtonsoft.Json.Linq;

namespace Vyr.Lobby;

/// <summary>What single commands change on the player.</summary>
public sealed partial class Model
{
    internal void updatePlayerIcon(string cmd, JObject? para)
    {
        if (para?["icon"] is { } icon)
            player!.iconId = icon.AsUint;
    }

    public void UpdatePlayerMatchTime(string cmd, JObject? para)
    {
        if (para?["ForbidMatchTime"] is { } time)
            player!.forbidMatchTime = time.AsInt;
    }

    public void UpdatePlayerCountry(string cmd, JObject? para)
    {
        if (para?["country_id"] is not { } country)
            return;
        player!.CountryId = country.AsUint;
        // Sent after the value is set, so that scripts reacting to it read the new country.
        Notify(Opcode.UPDATE_COUNTRY, para);
    }

    public void UpdatePlayerHeadFrame(string cmd, JObject? para)
    {
        if (para?["frame_id"] is not { } frame)
            return;
        player!.headFrame = frame.AsUint;
        Notify(Opcode.UPDATE_HEADFRAME, para);
    }
}
