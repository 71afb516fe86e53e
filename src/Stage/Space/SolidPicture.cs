using System.Numerics;
using System.Text.Json;
using HoaDang.Stages.Drawing;

namespace HoaDang.Stages.Space;

/// <summary>
/// Tells how the picture of an animal becomes solid: rounded bodies, and around them, flat and soft, all that reaches over them.
/// Places are units of the picture, from its upper left corner, y down.
/// </summary>
/// <param name="Size">Of the whole picture.</param>
/// <param name="Card">The upper part of the picture that shows the animal; below it lie its side fins.</param>
/// <param name="Bodies">The sections of each body, from end to end.</param>
/// <param name="Fins">One for both sides each.</param>
public sealed record SolidPicture(
    Vector2 Size, Vector2 Card, IReadOnlyList<IReadOnlyList<SolidPicture.Section>> Bodies, IReadOnlyList<SolidPicture.Fin> Fins)
{
    private const int Ring = 20;
    private const int Columns = 28;
    private const int Rows = 14;
    private const int FinCells = 4;

    /// <summary>The drawing's own edge is half clear; where two flanks meet, it would show as a line.</summary>
    private const float Edge = 1.6f;

    private static readonly JsonSerializerOptions Strict = new(JsonSerializerDefaults.Web)
    {
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
    };

    /// <summary>A cut through a body between two points of its outline.</summary>
    /// <param name="Depth">Half its thickness.</param>
    public readonly record struct Section(Vector2 Upper, Vector2 Lower, float Depth)
    {
        public Vector2 Middle => (Upper + Lower) / 2;
    }

    /// <param name="From">The upper left corner of its part of the picture.</param>
    /// <param name="To">The lower right corner.</param>
    /// <param name="Shift">Leads from there to its place on the animal.</param>
    /// <param name="Root">Where it grows from the body.</param>
    public readonly record struct Fin(Vector2 From, Vector2 To, Vector2 Shift, Vector2 Root);

    /// <summary>Reads a table of them by name, with the names of these records and lists of numbers.</summary>
    /// <exception cref="JsonException">It has another form.</exception>
    public static IReadOnlyDictionary<string, SolidPicture> ReadAll(ReadOnlySpan<byte> json) =>
        JsonSerializer.Deserialize<Dictionary<string, Written>>(json, Strict)?.ToDictionary(static pair => pair.Key, static pair => pair.Value.Read())
        ?? throw new JsonException("There is no table of solid pictures.");

    /// <summary>
    /// Makes the mesh: its origin is the middle of the card, y up, and its triangles lie from back to front for the side that is
    /// seen.
    /// </summary>
    /// <param name="turned">Whether the animal is seen from its far side, looking to the left.</param>
    public Mesh Build(bool turned = false) => new Builder(this, turned ? 1 : -1).Build();

    private sealed class Builder(SolidPicture shape, int near)
    {
        private readonly List<MeshCorner> corners = [];

        // Far fins, far halves of the bodies, the card, near halves, near fins.
        private readonly List<ushort>[] layers = [[], [], [], [], []];

        public Mesh Build()
        {
            AddCard();
            foreach (var body in shape.Bodies)
                AddBody(body);
            foreach (var fin in shape.Fins)
            {
                AddFin(fin, -1);
                AddFin(fin, 1);
            }

            return new([.. corners], [.. layers.SelectMany(static layer => layer)]);
        }

        private void AddCard()
        {
            var hidden = new List<bool>();
            for (var i = 0; i <= Columns; i++)
            {
                for (var j = 0; j <= Rows; j++)
                {
                    var point = shape.Card * new Vector2(i / (float)Columns, j / (float)Rows);
                    var (away, normal, inside) = Beside(point);
                    hidden.Add(inside);
                    Add(new(point, 0), normal, point, away);
                }
            }

            AddGrid(Columns, Rows, 0, static _ => 2, corner => hidden[corner]);
        }

        /// <summary>A ring of corners for each section.</summary>
        private void AddBody(IReadOnlyList<Section> body)
        {
            var first = corners.Count;
            var rings = body.Select(static section => Enumerable.Range(0, Ring + 1).Select(i =>
            {
                var (sin, cos) = MathF.SinCos(2 * MathF.PI * i / Ring);
                return new Vector3(section.Middle + ((section.Upper - section.Middle) * cos), -section.Depth * sin);
            }).ToArray()).ToArray();
            for (var i = 0; i < rings.Length; i++)
            {
                var ring = rings[i];
                var middle = new Vector3(body[i].Middle, 0);
                var inward = 1 - Math.Min(0.05f, Edge / Math.Max(1, Vector3.Distance(ring[0], middle)));
                for (var j = 0; j <= Ring; j++)
                {
                    var round = ring[(j + 1) % Ring] - ring[(j + Ring - 1) % Ring];
                    var along = rings[Math.Min(i + 1, rings.Length - 1)][j] - rings[Math.Max(i - 1, 0)][j];
                    var outward = ring[j] - middle;
                    var normal = Vector3.Cross(round, along);
                    normal = normal.Length() > 1e-6f ? Vector3.Normalize(normal) : new(i > 0 ? 1 : -1, 0, 0);
                    if (Vector3.Dot(normal, outward) < 0)
                        normal = -normal;
                    var onPicture = middle + (outward * inward);
                    Add(ring[j], normal, new(onPicture.X, onPicture.Y), default);
                }
            }

            AddGrid(rings.Length - 1, Ring, first, column => column < Ring / 2 == near < 0 ? 3 : 1);
        }

        /// <summary>A part of the picture that hangs at its root and is spread by 30 degrees.</summary>
        private void AddFin(Fin fin, int side)
        {
            var first = corners.Count;
            var depth = side * DepthAt(fin.Root) * 0.9f;
            for (var i = 0; i <= FinCells; i++)
            {
                for (var j = 0; j <= FinCells; j++)
                {
                    var onPicture = fin.From + ((fin.To - fin.From) * new Vector2(i, j) / FinCells);
                    var away = onPicture + fin.Shift - fin.Root;
                    Add(new(fin.Root + (away * 0.87f), depth + (side * away.Length() * 0.5f)), new(0, 0, side), onPicture, away * 0.6f);
                }
            }

            AddGrid(FinCells, FinCells, first, _ => side == near ? 4 : 0);
        }

        private void Add(Vector3 place, Vector3 normal, Vector2 onPicture, Vector2 away) => corners.Add(new(
            new(place.X - (shape.Card.X / 2), (shape.Card.Y / 2) - place.Y, place.Z), normal with { Y = -normal.Y },
            onPicture / shape.Size, Color.White, away with { Y = -away.Y }));

        private void AddGrid(int rows, int columns, int first, Func<int, int> layerOf, Func<int, bool>? hidden = null)
        {
            for (var i = 0; i < rows; i++)
            {
                for (var j = 0; j < columns; j++)
                {
                    var a = first + (i * (columns + 1)) + j;
                    var b = a + columns + 1;
                    if (hidden is null || !(hidden(a) && hidden(a + 1) && hidden(b) && hidden(b + 1)))
                        layers[layerOf(j)].AddRange([(ushort)a, (ushort)b, (ushort)(a + 1), (ushort)b, (ushort)(b + 1), (ushort)(a + 1)]);
                }
            }
        }

        /// <summary>
        /// For a point of the card: the way from the nearest body, its normal, and whether it is hidden in a body. Next to a body,
        /// the normal is that of its edge, so that the light doesn't cut what reaches over it.
        /// </summary>
        private (Vector2 Away, Vector3 Normal, bool Inside) Beside(Vector2 point)
        {
            var (best, away, rise, half) = (float.MaxValue, Vector2.Zero, Vector2.Zero, 0f);
            foreach (var section in shape.Bodies.SelectMany(static body => body))
            {
                var line = section.Lower - section.Upper;
                var length = line.Length();
                var share = length > 0 ? Math.Clamp(Vector2.Dot(point - section.Upper, line) / length / length, 0, 1) : 0;
                var way = point - section.Upper - (line * share);
                if (way.Length() < best)
                    (best, away, rise, half) = (way.Length(), way, line * ((2 * share) - 1) / Math.Max(1, length), length / 2);
            }

            var free = Math.Max(0, best - (shape.Card.X / 30));
            var flat = rise * 0.98f * MathF.Exp(-free / shape.Card.X * 20);
            return (
                away / Math.Max(best, 1e-6f) * free,
                new(flat, -MathF.Sqrt(Math.Max(0, 1 - flat.LengthSquared()))),
                rise.Length() < 0.8f && best < Math.Min(shape.Card.X / 20, half / 2));
        }

        /// <summary>Half the thickness of the bodies at a point.</summary>
        private float DepthAt(Vector2 point)
        {
            var most = 0f;
            foreach (var body in shape.Bodies)
            {
                for (var i = 1; i < body.Count; i++)
                {
                    var (a, b) = (body[i - 1], body[i]);
                    var (left, right) = (a.Middle.X, b.Middle.X);
                    if ((left - point.X) * (right - point.X) > 0)
                        continue;

                    var share = left == right ? 0 : (point.X - left) / (right - left);
                    var upper = float.Lerp(a.Upper.Y, b.Upper.Y, share);
                    var lower = float.Lerp(a.Lower.Y, b.Lower.Y, share);
                    var off = Math.Min(0.95f, Math.Abs(point.Y - ((upper + lower) / 2)) / Math.Max(Math.Abs(lower - upper) / 2, 1e-6f));
                    most = Math.Max(most, float.Lerp(a.Depth, b.Depth, share) * MathF.Sqrt(1 - (off * off)));
                }
            }

            return most;
        }
    }

    private sealed record Written(float[] Size, float[] Card, float[][][] Bodies, WrittenFin[] Fins)
    {
        public SolidPicture Read() => new(
            Point(Size), Point(Card),
            [.. Bodies.Select(static body => body.Select(static section => section is [var ax, var ay, var bx, var by, var depth]
                ? new Section(new(ax, ay), new(bx, by), depth)
                : throw new JsonException("A section is five numbers.")).ToArray())],
            [.. Fins.Select(static fin => fin.Part is [var left, var top, var right, var bottom]
                ? new Fin(new(left, top), new(right, bottom), Point(fin.Shift), Point(fin.Root))
                : throw new JsonException("A fin's part is four numbers."))]);

        private static Vector2 Point(float[] numbers) =>
            numbers is [var x, var y] ? new(x, y) : throw new JsonException("A point is two numbers.");
    }

    private sealed record WrittenFin(float[] Part, float[] Shift, float[] Root);
}
