using System.Collections;
using System.Globalization;

namespace Vyr.Ui;

public sealed partial class gLisk
{
    /// <summary>A tween's arguments by name.</summary>
    public sealed class gLiskDictionary : IEnumerable<KeyValuePair<string, object?>>
    {
        private readonly Dictionary<string, object?> data;

        public gLiskDictionary() => data = [];
        public gLiskDictionary(int capacity) => data = new(capacity);
        public gLiskDictionary(gLiskDictionary other) => data = new(other.data);

        public int Count => data.Count;

        /// <summary>Null for a missing key.</summary>
        public object? this[string key]
        {
            get => data.GetValueOrDefault(key);
            set => data[key] = value;
        }

        public bool Contains(string key) => data.ContainsKey(key);
        public void Add(string key, object? value) => data.Add(key, value);
        public void Remove(string key) => data.Remove(key);
        public IEnumerator<KeyValuePair<string, object?>> GetEnumerator() => data.GetEnumerator();
        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

        /// <summary>Whole numbers and doubles serve as floats; anything else of another type is an error.</summary>
        internal T? Get<T>(string key) where T : struct => this[key] switch
        {
            null => null,
            int or double => (T)Convert.ChangeType(this[key]!, typeof(T), CultureInfo.InvariantCulture),
            var value => (T)value,
        };
        internal T Get<T>(string key, T missing) where T : struct => Get<T>(key) ?? missing;

        /// <summary>An enumerated value, or its name in any case.</summary>
        internal T Choice<T>(string key, T missing, string title) where T : struct, Enum
        {
            if (!Contains(key))
                return missing;
            if (this[key] is T value)
                return value;
            if (this[key] is string name && !int.TryParse(name, out _) && Enum.TryParse<T>(name, true, out var named))
                return named;
            EngineLog.Warn($"gLisk: Unsupported {title} supplied! Default will be used.");
            return missing;
        }

        /// <summary>The vector under the key; without one, the fallback with any given "x", "y" and "z" replaced.</summary>
        internal Vector3 Axes(string key, Vector3 others) =>
            Get<Vector3>(key) ?? new(Get("x", others.X), Get("y", others.Y), Get("z", others.Z));
    }

    /// <summary>Builds arguments from pairs of name and value. Pairs with a null value are omitted.</summary>
    public static gLiskDictionary? Hash(params object?[] args)
    {
        if (args.Length % 2 != 0)
        {
            EngineLog.Error("Tween Error: Hash requires an even number of arguments!");
            return null;
        }
        var table = new gLiskDictionary(args.Length / 2);
        for (var i = 0; i < args.Length; i += 2)
        {
            if (args[i] != null && args[i + 1] != null)
                table.Add((string)args[i]!, args[i + 1]);
        }
        return table;
    }

    /// <summary>A copy with lower-case keys. All numbers become floats, in the given table too.</summary>
    public static gLiskDictionary CleanArgs(gLiskDictionary? args)
    {
        ArgumentNullException.ThrowIfNull(args);
        var clean = new gLiskDictionary(args.Count + 4);
        foreach (var (key, value) in args.ToArray())
        {
            if (value is int or double)
                args[key] = Convert.ToSingle(value);
            clean.Add(key == "luaFun" ? key : key.ToLowerInvariant(), args[key]);
        }
        return clean;
    }

    public static string GenerateID()
    {
        const string pool = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ01234567";
        return string.Create(15, pool, static (id, from) =>
        {
            foreach (ref var sign in id)
                sign = from[Rand.Range(0, from.Length)];
        });
    }
}
