using System.Runtime.CompilerServices;

namespace Vyr.Tables;

/// <summary>
/// The client's own copy of every table: <c>GunCfgMgr.instance</c>. It stands here and not in the tables, so that the servers, which read
/// the same tables into copies of theirs, can't reach it.
/// </summary>
public static class ClientTables
{
    extension<TManager>(TManager) where TManager : class, IConfigManager, new()
    {
        public static TManager instance => Copy<TManager>.Table;
    }

    [ModuleInitializer]
    internal static void Translate() => Translation.Source = static key => Language.GetValue(key);

    private static class Copy<TManager> where TManager : new()
    {
        public static readonly TManager Table = new();
    }
}
