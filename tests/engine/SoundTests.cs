/*
 * Checks sound as numbers: Tone makes a sine wave, Listen draws from a Mixer what a card would
 * get, and Loudest and SteepestStep measure the result. Samples are interleaved, left and right in
 * turn, at 44100 frames a second. The first tests drive a mixer of their own by hand, the next
 * follows sources on a clock that the test sets, and the last opens the static Speaker, where the
 * card does the asking.
 */
namespace Town.Tests;

/// <summary>Clips, the voices that play them, and the card that asks for samples.</summary>
public sealed class SoundTests : EngineTest
{
    const int Rate = 44100;

    /// <summary>
    /// Dividing i by the channels in whole numbers gives all channels of a frame the same sample.
    /// </summary>
    static short[] Tone(double seconds, int channels = 2, int rate = Rate) =>
        [.. Enumerable.Range(0, (int)(seconds * rate) * channels)
            .Select(i => (short)(20000 * Math.Sin(i / channels * 440 * Math.Tau / rate)))];

    /// <summary>Returns what the sound card would get, in pieces of 10 ms. "between" is called before each of them.</summary>
    static float[] Listen(Mixer mixer, double seconds, Action<int>? between = null)
    {
        var heard = new List<float>();
        // 441 frames of two samples each, so step 20 in "between" is 0.2 s.
        var piece = new float[Rate / 100 * 2];
        for (int i = 0; i < seconds * 100; i++)
        {
            between?.Invoke(i);
            mixer.Mix(piece);
            heard.AddRange(piece);
        }
        return [.. heard];
    }

    /// <summary>
    /// Seconds are cut to whole frames before they are doubled, so that a range starts with a left
    /// sample.
    /// </summary>
    static float Loudest(float[] heard, double from, double to) => heard[((int)(from * Rate) * 2)..((int)(to * Rate) * 2)].Max(Math.Abs);

    /// <summary>A jump between two samples is heard as a click; a tone of 440 Hz moves by 6 hundredths at most.</summary>
    static float SteepestStep(float[] heard) =>
        Enumerable.Range(1, heard.Length / 2 - 1).Max(i => Math.Abs(heard[2 * i] - heard[2 * i - 2]));

    [Fact]
    public void Voices_stop_loop_and_change_without_clicks()
    {
        var mixer = new Mixer { IsHeard = true };
        var beep = new Voice(new SoundClip(Tone(0.1))) { Volume = 1 };
        // 0.1 s holds exactly 44 waves of 440 Hz, so the loop itself joins without a jump.
        var looped = new Voice(new SoundClip(Tone(0.1))) { Volume = 0.5f, Loops = true };
        mixer.Add(looped);
        float[] heard = Listen(mixer, 0.6, step =>
        {
            if (step == 20) mixer.Add(beep);
            if (step == 35) looped.Volume = 1;
            if (step == 43) looped.Stop();
        });
        // 20000 of 32768 is 0.61, and half the volume makes 0.305. Both voices would add up to
        // 0.915. The ranges leave out the moments just after a change, where the volume may still
        // be gliding.
        Assert.Equal(0.305f, Loudest(heard, 0, 0.2), 0.01f);
        Assert.Equal(0.86f, Loudest(heard, 0.2, 0.3), 0.05f); // both together, rounded off at the top
        Assert.Equal(0.305f, Loudest(heard, 0.31, 0.35), 0.01f);
        Assert.Equal(0.61f, Loudest(heard, 0.37, 0.43), 0.01f);
        Assert.Equal(0, Loudest(heard, 0.44, 0.6));
        // The lower limit makes sure that there was a tone to measure at all.
        Assert.InRange(SteepestStep(heard), 0.01f, 0.08f);
    }

    [Theory]
    [InlineData(1, Rate)]
    [InlineData(2, 22050)]
    [InlineData(1, 48000)]
    public void Clips_of_other_kinds_sound_the_same(int channels, int rate)
    {
        var mixer = new Mixer { IsHeard = true };
        mixer.Add(new Voice(new SoundClip(Tone(0.2, channels, rate), channels, rate)) { Volume = 1 });
        float[] heard = Listen(mixer, 0.3), expected = [.. Tone(0.2).Select(sample => sample / 32767f)];
        // The tone itself moves by up to 0.038 from one sample to the next, so this allows
        // converted clips to be about one sample off.
        Assert.True(expected.Zip(heard).Max(pair => Math.Abs(pair.First - pair.Second)) < 0.04f);
        Assert.Equal(0, Loudest(heard, 0.21, 0.3));
    }

    [Fact]
    public void Sources_follow_the_clock_even_without_a_sound_card()
    {
        var clock = new SteppedClock();
        Clock.Source = clock;
        var node = new Node("speaker");
        var music = node.Add<SoundSource>();
        var effect = node.Add<SoundSource>();
        effect.Play();
        Assert.False(effect.IsPlaying); // nothing to play
        music.Clip = effect.Clip = new SoundClip(Tone(0.5));
        music.Loops = true;
        music.Play();
        effect.Play();
        clock.Now += TimeSpan.FromSeconds(0.4);
        Assert.True(effect.IsPlaying);
        // Starting anew at 0.4 s moves the end from 0.5 to 0.9 s: the effect still plays at 0.8
        // and is over at 1.0, while the music loops.
        effect.Play(); // from the start
        clock.Now += TimeSpan.FromSeconds(0.4);
        Assert.True(effect.IsPlaying);
        clock.Now += TimeSpan.FromSeconds(0.2);
        Assert.Equal((true, false), (music.IsPlaying, effect.IsPlaying));
        music.Destroy();
        Assert.False(music.IsPlaying);
    }

    [Fact]
    public void The_card_asks_for_what_plays()
    {
        // Lets the test run on machines without sound hardware; SDL has to know the driver before
        // the device is opened.
        SDL.SDL3.SDL_SetHint(SDL.SDL3.SDL_HINT_AUDIO_DRIVER, "dummy");
        Speaker.Open();
        Assert.True(Speaker.Mixer.IsHeard);
        var source = new Node("speaker").Add<SoundSource>();
        source.Clip = new SoundClip(Tone(0.05));
        source.Loops = true;
        source.Play();
        Assert.Equal(1, Speaker.Mixer.Count);
        source.Stop(); // it leaves the mixer once the card has faded it out
        // The card takes its samples in its own time and not with the frames, so the test waits
        // for it, for a minute at most.
        Assert.True(SpinWait.SpinUntil(static () => Speaker.Mixer.Count == 0, 60_000));
        Speaker.Close();
    }
}
