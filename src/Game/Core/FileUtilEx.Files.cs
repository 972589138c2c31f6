namespace Vyr;

/// <summary>File operations that retry, because a virus scanner or the system may lock a file for a moment.</summary>
public static partial class FileUtilEx
{
    private const int Attempts = 10;
    private static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(100);

    public static string[] ReadLines(string path) => File.Exists(path) ? File.ReadAllLines(path, Utf8) : [];

    /// <summary>Text resources of this kind no longer exist.</summary>
    public static string ReadResourceFile(string name) => "";

    public static string[] ReadResourceLines(string name) => ReadResourceFile(name).Split('\n', StringSplitOptions.RemoveEmptyEntries);

    public static void DeleteFile(string path) => Retry(() => !File.Exists(path), () => File.Delete(path), "文件删除失败 " + path);

    public static void CreateDirectory(string path) =>
        Retry(() => Directory.Exists(path), () => Directory.CreateDirectory(path), "目录创建失败 " + path);

    private static void Retry(Func<bool> isDone, Action attempt, string failure)
    {
        if (isDone())
            return;
        for (var i = 0; i < Attempts; i++)
        {
            try
            {
                attempt();
            }
            catch (Exception)
            {
                // The next attempt may succeed; the last failure is reported below.
            }
            if (isDone())
                return;
            Thread.Sleep(Pause);
        }
        EngineLog.Error(failure);
    }

    public static FileAttributes RemoveAttribute(FileAttributes attributes, FileAttributes toRemove) => attributes & ~toRemove;

    public static void WriteFile(string path, byte[] bytes) => ChangeFile(path, () => File.WriteAllBytes(path, bytes));

    public static void AppendAllText(string path, string text) => ChangeFile(path, () => File.AppendAllText(path, text, Utf8));

    private static void ChangeFile(string path, Action change)
    {
        try
        {
            if (File.Exists(path))
            {
                var attributes = File.GetAttributes(path);
                if (attributes.HasFlag(FileAttributes.ReadOnly))
                    File.SetAttributes(path, RemoveAttribute(attributes, FileAttributes.ReadOnly));
            }
            change();
        }
        catch (IOException error)
        {
            throw new Exception(error.Message, error);
        }
    }

    public static void DeleteDirectory(string path)
    {
        try
        {
            if (Directory.Exists(path))
                Directory.Delete(path, recursive: true);
        }
        catch (Exception error)
        {
            EngineLog.Error(error.ToString());
        }
    }

    /// <summary>Copies a tree, overwriting. Refuses a target that begins with the source's path.</summary>
    public static void CopyDirectory(string source, string target, bool bMeta = false) =>
        Transfer(source, target, bMeta, (from, to) => File.Copy(from, to, overwrite: true));

    /// <summary>Moves a tree's files and leaves its folders.</summary>
    public static void MoveDirectoryFiles(string source, string target, bool bMeta = false) => Transfer(source, target, bMeta, File.Move);

    private static void Transfer(string source, string target, bool bMeta, Action<string, string> transfer)
    {
        try
        {
            var (from, to) = (Path.GetFullPath(source), Path.GetFullPath(target));
            if (to.StartsWith(from, StringComparison.OrdinalIgnoreCase))
            {
                EngineLog.Warn("父目录不能拷贝到子目录！");
                return;
            }
            if (!Directory.Exists(from))
            {
                EngineLog.Warn($"不存在源目录 {source}！");
                return;
            }
            Directory.CreateDirectory(to);
            foreach (var file in Directory.GetFiles(from))
                if (bMeta || Path.GetExtension(file) != ".meta")
                    transfer(file, to + "/" + Path.GetFileName(file));
            foreach (var folder in Directory.GetDirectories(from))
                Transfer(folder, to + "/" + Path.GetFileName(folder), bMeta, transfer);
        }
        catch (Exception error)
        {
            EngineLog.Error(error.ToString());
        }
    }

    /// <summary>Copies a tree and fails where a file is already there.</summary>
    public static void DirectoryCopy(string source, string target, bool copySubDirs = true, bool copyMeta = false)
    {
        if (!Directory.Exists(source))
            throw new DirectoryNotFoundException("Source directory does not exist or could not be found: " + source);
        var folders = Directory.GetDirectories(source);
        Directory.CreateDirectory(target);
        foreach (var file in Directory.GetFiles(source))
            if (copyMeta || !file.EndsWith(".meta", StringComparison.Ordinal))
                File.Copy(file, Path.Combine(target, Path.GetFileName(file)));
        if (!copySubDirs)
            return;
        foreach (var folder in folders)
            DirectoryCopy(folder, Path.Combine(target, Path.GetFileName(folder)), true, copyMeta);
    }

    public static FileWaiter WriteFileAsync(string path, byte[] bytes)
    {
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
            CreateDirectory(folder);
        var waiter = new FileWaiter(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.None, 4096, useAsync: true));
        waiter.fs.BeginWrite(bytes, 0, bytes.Length, EndWrite, waiter);
        return waiter;
    }

    public static void EndWrite(IAsyncResult result) => ((FileWaiter)result.AsyncState!).Finish(result);

    /// <summary>An asynchronous write; coroutines yield it, other code polls it.</summary>
    public class FileWaiter(FileStream stream) : IYieldObject
    {
        internal readonly FileStream fs = stream;
        private volatile bool isFinish;

        /// <summary>Why the file could not be written; read it once <see cref="IsDone"/>.</summary>
        public Exception? Error { get; private set; }

        public virtual bool IsDone() => isFinish;

        internal void Finish(IAsyncResult result)
        {
            try
            {
                using (fs)
                    fs.EndWrite(result);
            }
            catch (Exception error)
            {
                Error = error;
            }
            isFinish = true;
        }
    }
}
