using System.ComponentModel;
using System.Diagnostics;

namespace HoaDang.Desktop;

/// <summary>Opens pages and phone numbers with the programs that the system has for them.</summary>
public static class SystemPrograms
{
    private const string Phone = "tel";

    private static readonly TimeSpan TimeToAsk = TimeSpan.FromSeconds(1);

    /// <returns>False if the system has nothing for the address.</returns>
    public static bool Open(Uri address)
    {
        // Linux would try a browser, which can't dial either.
        if (address.Scheme == Phone && OperatingSystem.IsLinux() && !CanDial())
            return false;

        try
        {
            Process.Start(CallFor(address))?.Dispose();
            return true;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }

    /// <summary>Asks the system for its program for an address, which stays escaped: what it holds may mean something to a shell.</summary>
    public static ProcessStartInfo CallFor(Uri address) =>
        new(address.Scheme == Phone ? $"{Phone}:{address.AbsoluteUri[(Phone.Length + 1)..].Trim('/')}" : address.AbsoluteUri) { UseShellExecute = true };

    private static bool CanDial()
    {
        try
        {
            using var answer = Process.Start(new ProcessStartInfo("xdg-mime", ["query", "default", "x-scheme-handler/tel"]) { RedirectStandardOutput = true });
            return answer is not null && answer.WaitForExit(TimeToAsk) && answer.StandardOutput.ReadToEnd().Trim().Length > 0;
        }
        catch (Win32Exception)
        {
            return false; // There is no such system behind the window.
        }
    }
}
