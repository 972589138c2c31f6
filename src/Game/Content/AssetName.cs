namespace Vyr.Content;

/// <summary>The bundle and asset name behind a logical path.</summary>
public sealed class AssetName
{
    public string loadName = "";
    public string bundleName = "";
    public string assetName = "";
}

/// <summary>The name map: what every logical path stands for.</summary>
public sealed class AssetNameList
{
    public Dictionary<string, AssetName> assetNames = [];
}
