namespace Tools;

/// <summary>
/// A picture painted with soft-edged shapes, in pixels from the top left.
/// The fourth channel is free for the user: coverage of leaves, or the part of a robe that takes a tint.
/// </summary>
sealed class Painting(int width, int height)
{
    readonly Vector4[] pixels = new Vector4[width * height];

    public int Width => width;
    public int Height => height;

    /// <summary>Fills an area from a function of the place in it, 0..1 both ways, with four samples a pixel.</summary>
    public void Fill(Region area, Func<float, float, Vector4> colour)
    {
        int left = (int)(area.Left * width), top = (int)(area.Top * height);
        int columns = (int)(area.Width * width), rows = (int)(area.Height * height);
        Parallel.For(0, rows, y =>
        {
            for (int x = 0; x < columns; x++)
            {
                var sum = Vector4.Zero;
                for (int sample = 0; sample < 4; sample++)
                    sum += colour((x + 0.25f + 0.5f * (sample & 1)) / columns, (y + 0.25f + 0.5f * (sample >> 1)) / rows);
                pixels[(top + y) * width + left + x] = sum / 4;
            }
        });
    }

    public void Ellipse(Vector2 centre, Vector2 radii, Vector4 colour, float opacity = 1, float degrees = 0)
    {
        float angle = degrees * MathF.PI / 180, reach = MathF.Max(radii.X, radii.Y);
        Cover(centre - new Vector2(reach), centre + new Vector2(reach), colour, opacity, point =>
        {
            var local = Vector2.Transform(point - centre, Matrix3x2.CreateRotation(-angle)) / radii;
            return (1 - local.Length()) * MathF.Min(radii.X, radii.Y);
        });
    }

    /// <summary>A brush stroke through the points; its width shrinks to <paramref name="endWidth"/> at the last one.</summary>
    public void Stroke(Vector4 colour, float startWidth, float endWidth, params ReadOnlySpan<Vector2> points)
    {
        for (int i = 0; i + 1 < points.Length; i++)
        {
            Vector2 from = points[i], to = points[i + 1];
            float first = float.Lerp(startWidth, endWidth, (float)i / (points.Length - 1));
            float last = float.Lerp(startWidth, endWidth, (float)(i + 1) / (points.Length - 1));
            var margin = new Vector2(MathF.Max(first, last));
            Cover(Vector2.Min(from, to) - margin, Vector2.Max(from, to) + margin, colour, 1, point =>
            {
                var along = to - from;
                float t = Math.Clamp(Vector2.Dot(point - from, along) / along.LengthSquared(), 0, 1);
                return float.Lerp(first, last, t) / 2 - Vector2.Distance(point, from + along * t);
            });
        }
    }

    public byte[] ToPng()
    {
        var finished = new Colour32[pixels.Length];
        for (int i = 0; i < pixels.Length; i++)
        {
            // the engine counts rows from the bottom
            int row = height - 1 - i / width;
            var colour = Vector4.Clamp(pixels[i], Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
            finished[row * width + i % width] = new Colour32((byte)colour.X, (byte)colour.Y, (byte)colour.Z, (byte)colour.W);
        }
        return Png.Write(width, height, finished, small: true);
    }

    /// <summary>Blends a colour in where the distance to the inside of a shape's edge is positive.</summary>
    void Cover(Vector2 from, Vector2 to, Vector4 colour, float opacity, Func<Vector2, float> inside)
    {
        int top = Math.Max(0, (int)from.Y - 1), bottom = Math.Min(height - 1, (int)to.Y + 1);
        int left = Math.Max(0, (int)from.X - 1), right = Math.Min(width - 1, (int)to.X + 1);
        for (int y = top; y <= bottom; y++)
        {
            for (int x = left; x <= right; x++)
            {
                float cover = Math.Clamp(inside(new Vector2(x + 0.5f, y + 0.5f)) + 0.5f, 0, 1);
                ref var pixel = ref pixels[y * width + x];
                pixel = Vector4.Lerp(pixel, colour, cover * opacity);
            }
        }
    }
}
