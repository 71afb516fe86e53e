using HoaDang;
using HoaDang.Desktop;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Windows;

Options options;
try
{
    options = Options.Read(args);
}
catch (FormatException problem)
{
    CommandLine.Tell(GameWindow.Title, $"{problem.Message}\n{Options.Help}", isMistake: true);
    return 2;
}

if (options.AsksForHelp)
{
    CommandLine.Tell(GameWindow.Title, Options.Help, isMistake: false);
    return 0;
}

Log.IsDetailed = options.Settings.DebugLogEnabled;
using var stay = CommandLine.OutliveTerminal();
Log.Written += static line => CommandLine.Note($"{line.Source}: {line.Message}");
try
{
    if (options.Template is { } template)
        GameWindow.ShowTemplate(template, options);
    else
        GameWindow.Run(options);
}
catch (Exception problem) when (problem is DrivingException or TemplateException)
{
    CommandLine.Tell(GameWindow.Title, problem.Message, isMistake: true); // A step that can't be done, or no such template.
    return 1;
}
catch (Exception problem) when (problem is NoScreenException or IOException or InvalidDataException)
{
    CommandLine.Note(problem.Message);
    return 1;
}

return 0;
