using StatsInfo = Town.RespAnniversaryStats.StatsInfo;

namespace Town;

/// <summary>A card of the report. What stands on it appears piece by piece when it is read for the first time.</summary>
public sealed class AnniversaryStatsItem : Component
{
    const float ASIDE = 620, CURLS = 0.35f, LIT = 255;

    public Text[] desc;
    public Image[] img;
    public Image bg;

    /// <summary>The card itself, which can leave its place in the pile.</summary>
    public Node sheet;
    public Node btn_close;
    public Node[] sequence;
    public float fadeTime = 0.6f;
    public int initDelay = 300, groupInterval = 300;

    bool _isRead;

    /// <summary>Whether its contents are still appearing. Meanwhile it can neither be turned nor put away.</summary>
    public bool isAnimating { get; private set; }

    IEnumerable<AlphaGroup> Parts => sequence.Select(static part => part.GetOrAdd<AlphaGroup>());

    public void SetData(StatsInfo page, Action close)
    {
        Stop();
        _isRead = false;
        btn_close.OnTap(close);
        if (page.data.Length != desc.Length || page.icons.Length != img.Length) return;
        for (int i = 0; i < desc.Length; i++) desc[i].Value = string.Concat(page.data[i].Params.Select(Sentence));
        for (int i = 0; i < img.Length; i++)
            if (page.icons[i] is { Length: > 1 } picture) img[i].SetSprite(picture[0], picture[1]);
    }

    /// <summary>Builds a sentence. One parameter is the key of its text, the others are put into it.</summary>
    static string Sentence(RespAnniversaryStats.StatsParam[] parameters) =>
        Array.Find(parameters, static it => it.type == "descId") is { value: { Length: > 0 } key }
            ? UtilsFunc.I18n(key, [.. parameters.Where(static it => it.type != "descId").Select(static it => it.GetParam())]) : "";

    public void Stop()
    {
        StopWaiting();
        foreach (var moved in (Node[])[Node, sheet]) Tweens.Kill(moved);
        sheet.LocalPosition = Vector3.Zero;
        sheet.LocalAngles = Vector3.Zero;
    }

    /// <summary>Moves the card to a place in the pile. Lower ones get less light.</summary>
    public void MoveTo(Vector3 place, float angle, float seconds)
    {
        Tweens.Kill(Node);
        Tweens.Kill(bg);
        float light = Math.Clamp((place.Y + LIT) / LIT, 0, 1);
        bg.Tint(new(light, light, light, 1), seconds);
        Node.LocalMove(place, seconds).SetEase(Ease.OutCubic);
        Node.LocalRotate(new(0, 0, angle), seconds).SetEase(Ease.OutCubic);
    }

    /// <summary>Lets the card leave the pile sideways and come back, while its place in the pile changes.</summary>
    public void Curl()
    {
        if (Tweens.IsTweening(sheet)) return; // it would come back to where it is now
        sheet.LocalMove(new(ASIDE, 0, 0), CURLS).SetEase(Ease.OutSine).SetLoops(2, LoopKind.BackAndForth);
        sheet.LocalRotate(new(0, 0, -12), CURLS).SetEase(Ease.OutSine).SetLoops(2, LoopKind.BackAndForth);
    }

    public async Task SequenceFade()
    {
        if (_isRead) return;
        using var appearing = Meanwhile.On(on => isAnimating = on);
        foreach (var part in Parts) part.Alpha = 0;
        await Here(Delay(initDelay));
        foreach (var part in Parts)
        {
            part.Fade(1, fadeTime);
            await Here(Delay(groupInterval));
        }
        _isRead = true;
    }
}
