using Newtonsoft.Json.Linq;

namespace Vyr.Tables;

/// <summary>A table as the loader sees it: filled from a table file, or from the rows of the downloaded document.</summary>
public interface IConfigManager
{
    bool Init(TextAsset? asset);
    bool Init(List<JToken>? rows);
}

/// <summary>A row that reads its own columns. A row that answers false is dropped.</summary>
public interface IConfigItem
{
    bool readItem(TabFile row);
    bool readItem(JToken row);
}

public interface IconfigWithPrimaryKey1<out Ttype> : IConfigItem
{
    Ttype GetPrimaryKey1();
}

public interface IconfigWithPrimaryKey2<out Ttype, out Ttype2> : IConfigItem
{
    Ttype GetPrimaryKey1();
    Ttype2 GetPrimaryKey2();
}

public interface IconfigWith1Key<out Ttype> : IConfigItem
{
    Ttype GetKey1();
}
