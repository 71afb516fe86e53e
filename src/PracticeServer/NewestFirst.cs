using HoaDang.Protocol;

namespace HoaDang.PracticeServers;

/// <summary>What players have done of late: lists that forget their end and are read page by page.</summary>
internal static class NewestFirst
{
    private const int MostRows = 100;

    public static void AddNewest<T>(this List<T> list, T newest, int most)
    {
        list.Insert(0, newest);
        if (list.Count > most)
            list.RemoveAt(most);
    }

    /// <param name="page">Counts from 1.</param>
    /// <exception cref="RefusedException">There can't be such a page.</exception>
    public static IEnumerable<T> Page<T>(this IEnumerable<T> list, int page, int rows) => page >= 1 && rows is >= 1 and <= MostRows
        ? list.Skip((int)Math.Min((page - 1L) * rows, int.MaxValue)).Take(rows)
        : throw new RefusedException(Texts.BadRequest, ConfirmAction.HIDE_MINILOADING);
}
