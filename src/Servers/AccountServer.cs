using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.Lobby;

namespace Vyr.Servers;

/// <summary>
/// The requests that the client sends by POST to "/?api=NAME" before it is logged in. The body holds the name and the arguments
/// once more: {"func_name": NAME, "params": [...]}.
/// </summary>
public sealed class AccountServer(ServerOptions options)
{
    private readonly Dictionary<string, Func<JArray, JObject>> answers = [];

    /// <summary>Says how a request is answered, on any thread. The client takes "err_code" in the answer for a failure.</summary>
    public void On(string name, Func<JArray, JObject> answer) => answers[name] = answer;

    internal void Serve(WebApplication site) => site.MapPost("/", Answer);

    private async Task Answer(HttpContext context)
    {
        using var reader = new StreamReader(context.Request.Body);
        var answer = Answer(context.Request.Query["api"].ToString(), await reader.ReadToEndAsync(context.RequestAborted));
        context.Response.ContentType = "application/json";
        await context.Response.WriteAsync(answer, context.RequestAborted);
    }

    internal string Answer(string name, string body)
    {
        JObject answer;
        try
        {
            answer = answers.TryGetValue(name, out var find)
                ? find(LobbyJson.Parse(body)["params"] as JArray ?? [])
                : Failure(ErrorCode.NotPossible);
        }
        catch (JsonException)
        {
            // The reader's own words may quote a password.
            options.Log($"{name}: can't be read");
            answer = Failure(ErrorCode.NotPossible);
        }
        catch (Exception error)
        {
            options.Log($"{name}: {error}");
            answer = Failure(SqliteExtensions.ReasonOf(error));
        }
        return answer.ToString(Formatting.None);
    }

    private static JObject Failure(ErrorCode code) => new() { ["err_code"] = (int)code };
}
