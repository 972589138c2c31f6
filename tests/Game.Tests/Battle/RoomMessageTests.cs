using System.Collections;
using System.Text;

namespace Vyr.Tests;

public sealed class RoomMessageTests : IDisposable
{
    private readonly World world = new();
    private readonly FrameCodec codec = new();
    private readonly Subscriptions listeners = new();
    private readonly List<uint> heard = [];

    public RoomMessageTests() => listeners.Add<Action<OutLogout>>(BaseMessage.OutLogoutSignal, message => heard.Add(message.playerId));

    public static TheoryData<string, BaseMessage> Frames => new()
    {
        {
            "C3 31 14 00 00 00 5A 00 1E 00 2D 00 E9 03 00 00 48 BC 00 00",
            new OutShoot { angle = 90, bulletRemain = 30, delayTime = 45, playerId = 1001, timeStamp = 48200 }
        },
        { "E2 29 0E 00 00 00 5A 00 03 00 FF FF 00 00", new InDoShoot { angle = 90, fixX = 3, fixY = -1 } },
        { "E7 2C 07 00 00 00 00", new InGetRoomDetailInfo() },
        { "F5 2D 12 00 00 00 63 6F 6E 66 69 72 6D 5F 31 00 31 00", new InSetRoomAIProcess { process = "confirm_1", value = "1" } },
        { "F5 2D 0B 00 00 00 61 00 C3 A4 00", new InSetRoomAIProcess { process = "a\0forged", value = "ä" } },
        {
            "14 29 17 00 00 00 01 00 00 00 C0 3F 00 00 00 C0 07 00 00 00 01 B8 0B",
            new OutRoundStart { players = [new() { locX = 1.5f, locY = -2, playerId = 7 }], roundId = 1, timeStamp = 3000 }
        },
    };

    public void Dispose()
    {
        listeners.Clear();
        world.Dispose();
    }

    [Theory]
    [MemberData(nameof(Frames), DisableDiscoveryEnumeration = true)]
    public void FramesAreByteExact(string frame, BaseMessage message) => Assert.Equal(Bytes(frame), codec.Frame(message).ToArray());

    [Fact]
    public void EveryMessageSurvivesTheWireAndIsBlankAfterAReset()
    {
        var random = new Random(1);
        foreach (var message in Enumerable.Range(0, ushort.MaxValue).Select(MessageTypes.New).OfType<BaseMessage>())
        {
            var frame = codec.Frame(Filled(message, random)).ToArray();
            var copy = Filled(MessageTypes.New(message.MessageId)!, random);
            var body = new MessageReader(frame.AsSpan(FrameCodec.HeaderBytes));
            copy.Decode(ref body);
            Assert.Equal(0, body.Remaining);
            Assert.Equivalent(message, copy, strict: true);

            copy.IsSuccess = true;
            copy.Reset();
            Assert.Equivalent(MessageTypes.New(message.MessageId), copy, strict: true);
        }
    }

    [Fact]
    public void ABatchRunsItsMessagesInOrder()
    {
        var batch = new MessageBatch();
        batch.Add(new OutPong());
        batch.Add(new OutLogout { playerId = 5 });
        Assert.Equal(Bytes("FE FF 11 00 00 00 02 00 40 36 43 2C 00 05 00 00 00"), codec.Frame(batch).ToArray());
        batch.Add(new OutLogout { playerId = 6 });
        BaseMessage.DecodePacket(codec, codec.Packet(batch));
        World.Run(1, Clock.StepLength);
        Assert.Equal([5u, 6u], heard);
    }

    [Theory]
    [InlineData("43 2C 0A 00 00 00 05 00", "ends early", 0)]
    [InlineData("43 2C 0A", "holds no frame", 0)]
    [InlineData("01 00 07 00 00 00 00", "no server message to create", 0)]
    [InlineData("FE FF 00 00 00 00 FF FF 43 2C", "ends early", 0)]
    [InlineData("FE FF 00 00 00 00 03 00 43 2C 01 00 43 2C 05 00 00 00 06 00 00 00", "no server message to create", 1)]
    [InlineData("FE FF 00 00 00 00 02 00 43 2C FE FF 05 00 00 00 01 00 43 2C 06 00 00 00", "contains a batch", 1)]
    [InlineData("overlong", "holds no frame", 0)]
    [InlineData("no Base64", "holds no frame", 0)]
    public void ADamagedFrameIsLoggedAndTheNextOneIsRead(string frame, string error, int survivors)
    {
        using var log = new LoggedLines();
        ErrorLog.Expect(error);
        var packet = frame switch
        {
            "overlong" => codec.ToBase64([.. Bytes("43 2C 0A 00 00 00"), .. new byte[FrameCodec.MaxFrameBytes]]),
            "no Base64" => Encoding.ASCII.GetBytes("Qyw*AAAABQAAAA=="),
            _ => codec.ToBase64(Bytes(frame)),
        };
        BaseMessage.DecodePacket(codec, packet);

        // Its length is wrong and bytes follow its last field, neither of which matters.
        BaseMessage.DecodePacket(codec, codec.ToBase64(Bytes("43 2C 01 00 00 00 09 00 00 00 FF")));
        World.Run(1, Clock.StepLength);
        Assert.Equal([.. Enumerable.Repeat(5u, survivors), 9u], heard);
        Assert.Contains(error, Assert.Single(log));
    }

    [Fact]
    public void ABurstIsSpreadOverSteps()
    {
        for (var i = 0u; i < 60; i++)
            Receive(i);
        World.Run(1, Clock.StepLength);
        Assert.Equal(51, heard.Count);
        World.Run(1, Clock.StepLength * 3);
        Assert.Equal(Enumerable.Range(0, 60).Select(i => (uint)i), heard);
    }

    [Fact]
    [Logs("not yet")]
    public void AFailingMessageIsRetriedAndHoldsNoOtherUp()
    {
        var failures = 2;
        listeners.Add<Action<OutLogout>>(BaseMessage.OutLogoutSignal, message =>
        {
            if (message.playerId == 1 && failures-- > 0)
                throw new InvalidOperationException("not yet");
        });
        Receive(1);
        Receive(2);
        World.Run(5, Clock.StepLength);
        Assert.Equal([1u, 2u, 1u, 1u], heard);
    }

    private static byte[] Bytes(string hex) => Convert.FromHexString(hex.Replace(" ", ""));

    private static BaseMessage Filled(BaseMessage message, Random random)
    {
        foreach (var field in message.GetType().GetFields().Where(field => !field.IsStatic && field.DeclaringType != typeof(BaseMessage)))
            field.SetValue(message, Any(field.FieldType, random));
        return message;
    }

    private static object Any(Type type, Random random)
    {
        if (type == typeof(string))
            return $"ü{random.Next()}";
        if (type.IsPrimitive)
            return Convert.ChangeType(random.Next(1, 250), type);
        var made = Activator.CreateInstance(type)!;
        if (made is not IList list)
            return Filled((BaseMessage)made, random);
        for (var i = 0; i < 2; i++)
            list.Add(Any(type.GenericTypeArguments[0], random));
        return list;
    }

    private void Receive(uint playerId) => BaseMessage.DecodePacket(codec, codec.Packet(new OutLogout { playerId = playerId }));
}
