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
    Console.Error.WriteLine($"{problem.Message}\n{Options.Help}");
    return 2;
}

if (options.AsksForHelp)
{
    Console.WriteLine(Options.Help);
    return 0;
}

Log.IsDetailed = options.Settings.DebugLogEnabled;
Log.Written += static line => Console.Error.WriteLine($"{line.Source}: {line.Message}");
try
{
    if (options.Template is { } template)
        GameWindow.ShowTemplate(template, options);
    else
        GameWindow.Run(options);
}
catch (Exception problem) when (problem is NoScreenException or IOException or InvalidDataException or DrivingException or TemplateException)
{
    // Such as a second window on the same players, or a step that can't be done.
    Console.Error.WriteLine(problem.Message);
    return 1;
}

return 0;
