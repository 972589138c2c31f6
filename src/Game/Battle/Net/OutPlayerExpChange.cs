namespace Vyr.Protocol;

/// <summary>A fighter's experience and level in this battle.</summary>
public partial class OutPlayerExpChange
{
    public ushort exp;
    public ushort expLv;
    public uint playerId;
}
