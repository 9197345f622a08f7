namespace Town.Sound;

/// <summary>A stereo recording. One that loops carries what rings past its end over to its beginning.</summary>
public sealed class Mix(int length, bool loops)
{
    public float[] Left { get; set; } = new float[length];
    public float[] Right { get; set; } = new float[length];
    public int Length => Left.Length;
    public double Peak => Math.Max(Left.Max(Math.Abs), Right.Max(Math.Abs));

    /// <summary>Pan runs from -1 (left) to 1 (right).</summary>
    public void Place(float[] wave, double seconds, double gain, double pan)
    {
        double angle = (Math.Clamp(pan, -1, 1) + 1) * Math.PI / 4;
        float left = (float)(gain * Math.Cos(angle) * Math.Sqrt(2)), right = (float)(gain * Math.Sin(angle) * Math.Sqrt(2));
        int at = (int)Math.Round(seconds * Wave.Rate);
        if (loops) at = (at % Length + Length) % Length;
        for (int i = 0; i < wave.Length; i++, at++)
        {
            if (at >= Length)
            {
                if (!loops) return;
                at = 0;
            }
            Left[at] += wave[i] * left;
            Right[at] += wave[i] * right;
        }
    }

    public void Add(Mix other, double gain)
    {
        Wave.Add(Left, other.Left, gain);
        Wave.Add(Right, other.Right, gain);
    }

    public void Scale(double gain)
    {
        for (int i = 0; i < Length; i++)
        {
            Left[i] *= (float)gain;
            Right[i] *= (float)gain;
        }
    }

    /// <summary>Lifts everything above the given frequency. A loop is filtered as if it had always been playing.</summary>
    public void Brighten(double hertz, double decibels)
    {
        foreach (float[] side in (float[][])[Left, Right])
        {
            var shelf = Filter.Shelf(hertz, decibels);
            if (loops) shelf.Run(side[^Math.Min(Length, Wave.Rate / 10)..]);
            shelf.Run(side);
        }
    }

    /// <summary>Plays the given recording in a room and adds the echoes. A loop begins with the echoes of its own end.</summary>
    public void AddRoom(Mix send, double seconds)
    {
        var room = new Room(seconds);
        if (loops)
            for (int i = Math.Max(0, Length - (int)(2 * seconds * Wave.Rate)); i < Length; i++) room.Next(send.Left[i], send.Right[i]);
        for (int i = 0; i < Length; i++)
        {
            var (left, right) = room.Next(send.Left[i], send.Right[i]);
            Left[i] += (float)left;
            Right[i] += (float)right;
        }
    }

    /// <summary>Turns the loud moments down softly, so that nothing rises above the ceiling.</summary>
    public void Limit(double ceiling)
    {
        const int block = 64, reach = 12;
        int blocks = (Length + block - 1) / block;
        var gains = new double[blocks];
        for (int b = 0; b < blocks; b++)
        {
            float peak = 0;
            for (int i = b * block; i < Math.Min(Length, (b + 1) * block); i++)
                peak = Math.Max(peak, Math.Max(Math.Abs(Left[i]), Math.Abs(Right[i])));
            gains[b] = Math.Min(1, ceiling / Math.Max(peak, 1e-9));
        }
        if (gains.Min() >= 1) return;

        int Wrap(int b) => loops ? (b % blocks + blocks) % blocks : Math.Clamp(b, 0, blocks - 1);
        var lowest = gains.Select((_, b) => Enumerable.Range(b - reach - 1, 2 * reach + 3).Min(other => gains[Wrap(other)])).ToArray();
        var smooth = gains.Select((_, b) => Enumerable.Range(-reach, 2 * reach + 1)
            .Sum(step => lowest[Wrap(b + step)] * (reach + 1 - Math.Abs(step))) / ((reach + 1) * (reach + 1))).ToArray();
        for (int i = 0; i < Length; i++)
        {
            double position = (i - block / 2.0) / block;
            int b = (int)Math.Floor(position);
            double gain = smooth[Wrap(b)] + (smooth[Wrap(b + 1)] - smooth[Wrap(b)]) * (position - b);
            Left[i] *= (float)gain;
            Right[i] *= (float)gain;
        }
    }

    /// <summary>Cuts silence off the end and leaves a short fade.</summary>
    public void TrimEnd(double silence)
    {
        int end = Length;
        while (end > 1 && Math.Abs(Left[end - 1]) < silence && Math.Abs(Right[end - 1]) < silence) end--;
        Left = Left[..end];
        Right = Right[..end];
        int fade = Math.Min(end, (int)(0.03 * Wave.Rate));
        for (int i = 1; i <= fade; i++)
        {
            float rest = (i - 1) / (float)fade;
            Left[end - i] *= rest;
            Right[end - i] *= rest;
        }
    }
}
