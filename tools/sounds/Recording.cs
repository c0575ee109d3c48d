using System.Buffers.Binary;

namespace Tools;

/// <summary>Two channels of samples, into which voices are mixed.</summary>
sealed class Recording(float seconds, bool loops)
{
    /// <summary>Samples a second. Nothing in our music lies above half of it.</summary>
    public const int Rate = 24000;

    readonly float[] left = new float[(int)(seconds * Rate)], right = new float[(int)(seconds * Rate)];

    public void Mix(ReadOnlySpan<float> samples, float start, float volume, float pan)
    {
        float toLeft = volume * MathF.Sqrt((1 - pan) / 2), toRight = volume * MathF.Sqrt((1 + pan) / 2);
        int at = (int)(start * Rate);
        lock (left)
        {
            for (int i = 0; i < samples.Length; i++, at++)
            {
                if (at >= left.Length)
                {
                    if (!loops)
                        break;
                    at = 0;
                }
                left[at] += samples[i] * toLeft;
                right[at] += samples[i] * toRight;
            }
        }
    }

    /// <summary>Adds the sound of the room: echoes too dense to be told apart, a little different on each side.</summary>
    public void AddRoom(float amount)
    {
        if (amount > 0)
            Parallel.Invoke(() => AddRoom(left, amount, 0), () => AddRoom(right, amount, 23));
    }

    public byte[] ToWav(float peak)
    {
        float loudest = Math.Max(left.Max(Math.Abs), right.Max(Math.Abs)), scale = loudest > 0 ? peak * short.MaxValue / loudest : 0;
        byte[] file = new byte[44 + left.Length * 4];
        "RIFF"u8.CopyTo(file);
        "WAVEfmt "u8.CopyTo(file.AsSpan(8));
        "data"u8.CopyTo(file.AsSpan(36));
        Write32(4, file.Length - 8);
        Write32(16, 16);
        Write32(20, 1 | 2 << 16); // plain samples, two channels
        Write32(24, Rate);
        Write32(28, Rate * 4);
        Write32(32, 4 | 16 << 16); // bytes of a moment, bits of a sample
        Write32(40, left.Length * 4);
        for (int i = 0; i < left.Length; i++)
        {
            BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(44 + i * 4), (short)(left[i] * scale));
            BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(46 + i * 4), (short)(right[i] * scale));
        }
        return file;

        void Write32(int at, int value) => BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(at), value);
    }

    void AddRoom(float[] samples, float amount, int aside)
    {
        int[] delays = [1213, 1327, 1453, 1559, 1693, 1787];
        var wet = new float[samples.Length];
        foreach (int delay in delays)
        {
            var line = new float[delay + aside];
            float dull = 0;
            // a piece that loops is heard twice, so that its beginning already stands in the echo of its end
            for (int i = loops ? -Math.Min(samples.Length, Rate * 4) : 0; i < samples.Length; i++)
            {
                int at = (i + samples.Length) % samples.Length, slot = (i + line.Length * 1000) % line.Length;
                float echo = line[slot];
                dull += (echo - dull) * 0.45f;
                line[slot] = samples[at] + dull * 0.82f;
                if (i >= 0)
                    wet[i] += echo;
            }
        }
        foreach (int delay in (int[])[53, 113, 337])
            Spread(wet, delay);
        for (int i = 0; i < samples.Length; i++)
            samples[i] += wet[i] * amount / delays.Length;
    }

    /// <summary>Makes many echoes of each one, without a colour of their own.</summary>
    void Spread(float[] samples, int delay)
    {
        var line = new float[delay];
        int slot = 0;
        for (int i = loops ? -Math.Min(samples.Length, Rate) : 0; i < samples.Length; i++)
        {
            float echo = line[slot], next = samples[(i + samples.Length) % samples.Length] + echo * 0.7f;
            line[slot] = next;
            slot = slot + 1 == delay ? 0 : slot + 1;
            if (i >= 0)
                samples[i] = echo - next * 0.7f;
        }
    }
}
