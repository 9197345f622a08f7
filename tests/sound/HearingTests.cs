namespace Town.Tests;

/// <summary>What comes out of the loudspeaker while somebody plays.</summary>
public sealed class HearingTests() : MenuTest("orders")
{
    /// <summary>A jump between two samples that is heard as a click. A wave of 1 kHz at full strength needs a seventh.</summary>
    const float CLICK = 0.15f;

    public override void Dispose()
    {
        base.Dispose();
        Speaker.Mixer.Mix(new float[4 * Speaker.Rate]); // what was stopped fades, or the next test would hear it
        GC.SuppressFinalize(this);
    }

    [Fact]
    public void Music_follows_the_map_and_the_old_one_goes_slowly()
    {
        var ear = Ear.Open();
        Travel("101");
        int before = ear.Samples.Count;
        SoundManager.Instance.StopBGM();
        Step(60);
        Travel("102");
        Assert.Equal(["fog", "harbour"],
            ear.Sounds.Select(static sound => sound.Clip).Where(static clip => clip is "fog" or "harbour" or "home"));
        const int TENTH = Speaker.Rate / 10 * 2;
        float[] levels = [.. Enumerable.Range(0, 10).Select(tenth => ear.Samples.Skip(before + tenth * TENTH).Take(TENTH).Max(MathF.Abs))];
        Assert.True(levels[3] > 0.01f && levels[9] < 0.001f, string.Join(' ', levels));
        Assert.InRange(Enumerable.Range(0, ear.Samples.Count - 2).Max(i => MathF.Abs(ear.Samples[i + 2] - ear.Samples[i])), 0.001f, CLICK);
    }

    void Travel(string map)
    {
        var arrived = moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        moduleMap.SwitchMap(map, force: true);
        Until(() => arrived.IsCompleted);
        Step(120);
    }

    [Fact]
    public void A_shower_of_coins_is_heard_as_one()
    {
        var ear = Ear.Open();
        Windows.HideLayouts([LayoutType.MainMenuView]);
        UIItemAnimationManager.Instance.PlayBounceItemAnim(
            [.. Enumerable.Range(0, 9).Select(static _ => new ItemCountAnimData { item_id = 2, value_anim = 10 })], default);
        Step(400);
        Assert.InRange(ear.Sounds.Count(static sound => sound.Clip == "gold_reward"), 1, 3);
    }
}
