namespace HoaDang.Bench;

/// <summary>The time from the start of the client to the first picture in its window, with the practice server starting beside it.</summary>
internal static class FirstPicture
{
    public static IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("first-picture");
        yield return new("first-picture", ClientStart.Median(5, () => ClientStart.Play(folder.FullName, "run 0.1; first")[0]), "ms");
        folder.Delete(recursive: true);
    }
}
