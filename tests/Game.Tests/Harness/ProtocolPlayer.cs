using System.Text;
using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>
/// Another player without a client: it does the handshake, records the messages it receives, and sends the test's requests.
/// </summary>
public sealed class ProtocolPlayer
{
    private readonly string fightId;

    public ProtocolPlayer(RoomHost rooms, int roomId, string fightId, string token, int fightType)
    {
        this.fightId = fightId;
        Link = new(rooms);
        Send(new InLogin { playerToken = $"{token},{fightId},{fightType},{roomId}", roomId = roomId, areaId = fightType, serverId = "" });
    }

    public MemoryLink Link { get; }

    /// <summary>0 until the room has sent the player's record.</summary>
    public uint UnitId { get; private set; }

    public List<BaseMessage> Heard { get; } = [];

    public void Send(BaseMessage request) => Link.SendToRoom(Encode(request));

    /// <summary>Once a frame.</summary>
    public void Poll()
    {
        while (Link.TryTakeFromRoom(out var text, out _))
            foreach (var message in Decode(text))
                Hear(message);
    }

    public static string Encode(BaseMessage message) => Encoding.ASCII.GetString(new FrameCodec().Packet(message));

    /// <summary>The messages of one packet, a batch or not.</summary>
    public static List<BaseMessage> Decode(string packet)
    {
        if (!new FrameCodec().TryOpen(Encoding.ASCII.GetBytes(packet), out var id, out _, out var body))
            return [];
        var ids = new int[id == MessageTypes.BatchId ? body.ReadUInt16() : 1];
        for (var i = 0; i < ids.Length; i++)
            ids[i] = id == MessageTypes.BatchId ? body.ReadUInt16() : id;
        var messages = ids.Select(each => MessageTypes.New(each)!).ToList();
        foreach (var message in messages)
            message.Decode(ref body);
        return messages;
    }

    private void Hear(BaseMessage message)
    {
        Heard.Add(message);
        switch (message)
        {
            case OutLogin: Send(new InGetRoomDetailInfo()); break;
            case OutPlayerInfo player when player.originId == fightId: UnitId = player.playerId; break;
            case OutGetRoomDetailInfo: Send(new InClientInit { process = 100 }); break;
            case OutClientInit ready when ready.playerId == UnitId: Send(new InGetSkillActionInfo()); break;
        }
    }
}
