using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.Versioning;
using HoaDang.Portal.Core;
using HoaDang.Portal.Lobby;
using Microsoft.Win32;

namespace HoaDang.Desktop;

/// <summary>The social login's program, which some deployments install with the client; it answers through the user's registry.</summary>
[SupportedOSPlatform("windows")]
public sealed class SocialLoginProgram(ClientSettings settings) : ISocialLoginProgram
{
    private const string ResultName = "FB_DATA";

    private readonly string key = $@"IMPORTANT\{settings.DomainName}\FB_{settings.FacebookAppId}";
    private Process? running;

    // Only ever this file: nothing from outside has a say in what is started.
    public string Path { get; } = System.IO.Path.Combine(AppContext.BaseDirectory, "FbSdk", "LoginFb.exe");

    public bool HasExited => running is { HasExited: true };

    public string Result
    {
        get
        {
            using var folder = Registry.CurrentUser.OpenSubKey(key);
            return folder?.GetValue(ResultName) as string ?? "";
        }

        set
        {
            using var folder = Registry.CurrentUser.CreateSubKey(key);
            folder.SetValue(ResultName, value);
        }
    }

    public bool TryStart()
    {
        try
        {
            var started = Process.Start(new ProcessStartInfo(Path) { UseShellExecute = false });
            running?.Dispose();
            running = started;
            return started is not null;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }
}
