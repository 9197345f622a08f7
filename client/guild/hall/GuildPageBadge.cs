/*
 * Lets the player turn through the pictures of each part and pick a colour, then hands the
 * finished badge to the callback as a string. SetData splits the given badge into the parts'
 * indexes and _colorIndex, which are the page's whole choice. Each tap changes one of them and
 * calls Refresh, which redraws the parts, the badge and the locks. GuildBadgePart holds the rows
 * of one part, and GuildTipsBadge explains a locked one.
 */
namespace Town;

/// <summary>Puts a badge together: a figure, a ground, a border and a colour. What the guild has not earned yet can be looked at.</summary>
public sealed class GuildPageBadge : GuildPageBase
{
    /// <param name="Badge">The badge to begin with.</param>
    public sealed record Wish(string Badge, Action<string> Callback);

    public GuildItemBadge badge;

    /// <summary>In the order in which they stand in a badge: figure, ground, border.</summary>
    public GuildBadgePart[] parts;
    public Node[] toggles;
    public Node imgLock, btnOK;

    int _colorIndex;
    Action<string>? _callback;
    bool _reqBadgeProg;

    protected override void OnCreated()
    {
        for (int i = 0; i < parts.Length; i++)
        {
            var part = parts[i];
            // A row's index names the part it belongs to: 0 for the first in parts, 1 for the
            // second, 2 for the third.
            part.Rows = [.. moduleTpl.guildBadges.Where(row => row.index == i)];
            part.btnLeft.OnTap(() => Turn(part, -1));
            part.btnRight.OnTap(() => Turn(part, 1));
        }
        for (int i = 0; i < toggles.Length; i++)
        {
            int colour = i;
            toggles[i].OnTap(() =>
            {
                _colorIndex = colour;
                Refresh();
            });
        }
        btnOK.OnTap(() =>
        {
            // Refresh shows imgLock when at least one chosen part is locked, so it serves as the
            // test here.
            if (imgLock.ActiveSelf) moduleView.ShowStaticTipsWithId("ui.guild.badge.locked");
            else _callback?.Invoke(badge.GetData());
        });
    }

    public override void SetData(object? data)
    {
        if (data is not Wish wish) return;
        _callback = wish.Callback;
        string[] chosen = (wish.Badge == "" ? ModuleGuild.DefaultBadge : wish.Badge).Split('|');
        // FindIndex gives -1 for an id that is missing or not among the rows, and Math.Max turns
        // that into the first row.
        for (int i = 0; i < parts.Length; i++)
            parts[i].Index = Math.Max(0, Array.FindIndex(parts[i].Rows, row => row.id == chosen.ElementAtOrDefault(i)));
        // From "2603|2615|2625|2" the first three pieces are ids and the fourth gives colour 2. A
        // number beyond the toggles is brought back to the nearest one.
        _colorIndex = Math.Clamp(chosen.ElementAtOrDefault(3).ToInt(), 0, toggles.Length - 1);
        Refresh();
    }

    protected override void OnPageShow()
    {
        if (_reqBadgeProg || !moduleGuild.IsJoined()) return;
        // Set before the request, so that coming back to this page doesn't ask again until the
        // window has been closed.
        _reqBadgeProg = true;
        moduleGuild.GuildGetUnlockBadge().Forget();
    }

    public override void OnViewHide() => _reqBadgeProg = false;

    void Turn(GuildBadgePart part, int step)
    {
        // Turning stops at both ends: a step of -1 from row 0 stays at row 0.
        part.Index = Math.Clamp(part.Index + step, 0, part.Rows.Length - 1);
        Refresh();
    }

    void Refresh()
    {
        for (int i = 0; i < toggles.Length; i++)
            foreach (var look in toggles[i].All<Styles>(inactiveToo: true)) look.Apply(i == _colorIndex ? "on" : "off");
        foreach (var part in parts)
        {
            part.Show(_colorIndex);
            // Set at each refresh, because a turn may bring a locked picture or an unlocked one.
            // Only a locked one explains itself on a tap.
            part.rawImage.OnTap(part.IsLocked ? () => mainView.tipsBadge.Show(part.Row!, part.rawImage.Node) : null);
        }
        // Joined in the order that SetData splits: three ids, then the colour. btnOK hands out
        // what the badge was given here.
        badge.SetData(string.Join('|', parts.Select(static part => part.Row?.id).Append($"{_colorIndex}")), moduleGuild.GetGuildLevel());
        bool isLocked = Array.Exists(parts, static part => part.IsLocked);
        imgLock.SetActive(isLocked);
        btnOK.Grey(isLocked);
    }
}

/// <summary>One of the three parts of a badge, and which of its pictures is chosen.</summary>
public sealed class GuildBadgePart : Component
{
    public Text txtNum;
    public Node btnLeft, btnRight, imgPartLock;
    public Image rawImage;

    [NonSerialized] public TplGuildBadge[] Rows = [];
    [NonSerialized] public int Index;

    /// <summary>
    /// Null if no row stands at Index, as when Rows is empty; IsLocked is then false.
    /// </summary>
    public TplGuildBadge? Row => Rows.ElementAtOrDefault(Index);

    public bool IsLocked => Row is { } row && !moduleGuild.IsBadgeUnlocked(row.id);

    public void Show(int colour)
    {
        // Index counts from 0 and the text from 1, so Index 2 of 8 rows reads 3/8.
        txtNum.Value = $"{Index + 1}/{Rows.Length}";
        btnLeft.Grey(Index == 0);
        btnRight.Grey(Index >= Rows.Length - 1);
        imgPartLock.SetActive(IsLocked);
        if (Row is { } row) GuildBadges.Paint(rawImage, row, colour, moduleGuild.GetGuildLevel());
    }
}

/// <summary>How a guild earns a part of its badge, and how far it is.</summary>
public sealed class GuildTipsBadge : GuildTips
{
    public Text txtTipText, txtTipValue;

    public void Show(TplGuildBadge part, Node target)
    {
        txtTipText.Value = UtilsFunc.I18n(part.desc);
        // Progress that isn't known counts as 0, so a part with a count of 5 reads 0/5.
        txtTipValue.Value = $"{moduleGuild.GetBadageProg(part.id)}/{part.count}";
        OpenAbove(target);
    }
}
