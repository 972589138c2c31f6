// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Battle.Actors;

/// <summary>Describes one input of an attribute, for scripts that list them.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class ParamProperty(int id, PropertyType propertyType, FuncParamType paramPosType, string describtion) : Attribute
{
    public int ID { get; set; } = id;
    public PropertyType PropertyType { get; set; } = propertyType;
    public FuncParamType ParamPosType { get; set; } = paramPosType;
    public string Describtion { get; set; } = describtion;
}

public enum PropertyType
{
    BOOL,
    UINT,
    INT,
    FLOAT,
    DOUBLE,
}
