using Newtonsoft.Json.Linq;

namespace Vyr;

/// <summary>
/// How the game reads JSON: strict conversions that fail on an absent or ill-typed member, and an object's members as
/// lists. Tokens put into a new container are copied, so the lists share nothing with their source.
/// </summary>
public static class JsonTokenAccess
{
    extension(JToken? token)
    {
        public string? AsString => (string?)Present(token);

        public int AsInt => (int)Present(token);

        /// <summary>Ids and amounts.</summary>
        public uint AsUint => (uint)Present(token);

        public float AsFloat => (float)Present(token);

        public JObject AsObject => (JObject)Present(token);

        public JArray AsArray => (JArray)Present(token);

        /// <summary>The members as pairs [name, value].</summary>
        public JArray ToArray
        {
            get
            {
                var result = new JArray();
                foreach (var child in Present(token).Children())
                {
                    var member = (JProperty)child;
                    result.Add(new JArray(new JValue(member.Name), member.Value));
                }
                return result;
            }
        }

        /// <summary>The members as objects with a "key" and a "value".</summary>
        public List<JObject> ToList
        {
            get
            {
                var result = new List<JObject>();
                foreach (var child in Present(token).Children())
                {
                    var member = (JProperty)child;
                    result.Add(new JObject { { "key", member.Name }, { "value", member.Value } });
                }
                return result;
            }
        }

        /// <summary>The children themselves, not copies.</summary>
        public List<JToken> ParseList => [.. Present(token).Children()];
    }

    /// <summary>An absent member is an error of the data, unlike a JSON null.</summary>
    private static JToken Present(JToken? token) => token ?? throw new ArgumentNullException(nameof(token), "The JSON member is absent.");
}
