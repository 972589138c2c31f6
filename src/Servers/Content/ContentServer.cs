using Microsoft.AspNetCore.Builder;
using Microsoft.Extensions.FileProviders;

namespace Vyr.Servers;

/// <summary>Hands out the packer's folder, whole files or the part that a client still lacks.</summary>
internal static class ContentServer
{
    public static void Serve(WebApplication site, ServerOptions options)
    {
        Directory.CreateDirectory(options.PackFolder);
        site.UseStaticFiles(new StaticFileOptions
        {
            FileProvider = new PhysicalFileProvider(Path.GetFullPath(options.PackFolder)),
            ServeUnknownFileTypes = true,
            DefaultContentType = "application/octet-stream",
            OnPrepareResponse = file => options.Log($"Content: {file.Context.Response.StatusCode} {file.Context.Request.Path}"),
        });
    }
}
