namespace Town.Engine;

/// <summary>The audio mixer: adds up all voices. The speaker's thread asks for samples while the game starts and stops voices.</summary>
sealed class Mixer
{
    const float Soft = 0.8f; // from here on loud moments are rounded off instead of cut

    readonly Lock _lock = new();
    readonly List<Voice> _voices = [];

    /// <summary>Whether a sound card plays the voices. Without one they would only pile up, so none are kept.</summary>
    public bool IsHeard
    {
        get;
        set
        {
            field = value;
            if (!value)
                lock (_lock) _voices.Clear();
        }
    }

    /// <summary>Voices that are still heard.</summary>
    public int Count
    {
        get { lock (_lock) return _voices.Count; }
    }

    public void Add(Voice voice)
    {
        if (!IsHeard) return;
        lock (_lock) _voices.Add(voice);
    }

    /// <summary>Fills the next samples: left, right, left, right …</summary>
    public void Mix(Span<float> samples)
    {
        samples.Clear();
        lock (_lock)
            for (int i = _voices.Count - 1; i >= 0; i--)
                if (!_voices[i].Add(samples)) _voices.RemoveAt(i);
        foreach (ref float sample in samples)
            if (MathF.Abs(sample) is > Soft and var loud)
                sample = MathF.CopySign(Soft + (1 - Soft) * MathF.Tanh((loud - Soft) / (1 - Soft)), sample);
    }
}

/// <summary>One sound that is being played.</summary>
/// <param name="fade">Seconds from full to silent.</param>
sealed class Voice(SoundClip clip, float fade = SoundSource.Quick)
{
    readonly float _slope = 1 / (fade * Speaker.Rate);
    readonly int _channels = clip.Channels;
    readonly double _step = clip.Rate / (double)Speaker.Rate;
    short[] _samples = [];
    int _length;
    double _at;
    float _gain = -1;
    volatile bool _stops;

    public volatile float Volume;
    public volatile bool Loops;

    public void Stop() => _stops = true;

    /// <summary>Adds its next samples; false when it is over.</summary>
    public bool Add(Span<float> output)
    {
        _samples = clip.Samples;
        _length = clip.Samples.Length / _channels;
        float goal = _stops ? 0 : Volume;
        if (_gain < 0) _gain = goal;
        for (int i = 0; i < output.Length; )
        {
            if (_at >= _length)
            {
                if (!Loops || _length == 0) return false;
                _at -= _length;
            }
            int count = Math.Min((output.Length - i) / 2, (int)Math.Ceiling((_length - _at) / _step));
            var piece = output.Slice(i, 2 * count);
            if (_gain == goal && _step == 1 && _channels == 2) AddPlain(piece);
            else AddAny(piece, goal);
            i += piece.Length;
            if (_stops && _gain == 0) return false;
        }
        return true;
    }

    void AddPlain(Span<float> output)
    {
        var samples = _samples.AsSpan((int)_at * 2, output.Length);
        float gain = _gain / short.MaxValue;
        for (int i = 0; i < output.Length; i++) output[i] += samples[i] * gain;
        _at += output.Length / 2;
    }

    void AddAny(Span<float> output, float goal)
    {
        for (int i = 0; i < output.Length; i += 2)
        {
            _gain = goal > _gain ? MathF.Min(goal, _gain + _slope) : MathF.Max(goal, _gain - _slope);
            int at = Math.Min((int)_at, _length - 1), next = at + 1 < _length ? at + 1 : Loops ? 0 : at;
            float between = (float)(_at - at), gain = _gain / short.MaxValue;
            output[i] += float.Lerp(_samples[at * _channels], _samples[next * _channels], between) * gain;
            output[i + 1] += float.Lerp(_samples[at * _channels + _channels - 1], _samples[next * _channels + _channels - 1], between)
                * gain;
            _at += _step;
        }
    }
}
