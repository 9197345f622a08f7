/*
 * Compares two roles: _role as given and _chosen as last tapped. Show must set _role before
 * Choose, which greys the save button when both match; Save then reports a changed role through
 * the callback.
 */
namespace Town;

/// <summary>Lets the player choose from which role on members can reserve tasks of the contest.</summary>
public sealed class GuildActSettingView : LayoutBase
{
    public Node mask, btnClose, btnSave;

    /// <summary>One for each role, from member to leader.</summary>
    public Node[] toggles;

    int _role, _chosen;
    Action<int>? _callback;

    [Sample("circle-keep")] static void Show() => Show(QMConfig.GUILD_ROLE_ELITE, static _ => { });

    public static void Show(int role, Action<int> callback) => Open<GuildActSettingView>(view =>
    {
        view._role = role;
        view._callback = callback;
        // Keeps the choice on an existing toggle. A role of 0 selects 1, which differs from _role,
        // so it can be saved at once.
        view.Choose(Math.Clamp(role, 1, view.toggles.Length));
    });

    protected override void OnCreated()
    {
        for (int i = 0; i < toggles.Length; i++)
        {
            int role = i + 1;
            toggles[i].OnTap(() => Choose(role));
        }
        btnSave.OnTap(Save);
    }

    void Choose(int role)
    {
        _chosen = role;
        btnSave.Grey(role == _role);
        for (int i = 0; i < toggles.Length; i++)
            foreach (var look in toggles[i].All<Styles>(inactiveToo: true)) look.Apply(i + 1 == role ? "on" : "off");
    }

    void Save()
    {
        if (_chosen == _role) return;
        var callback = _callback;
        // Cleared first, so one opening reports at most once.
        _callback = null;
        Hide();
        callback?.Invoke(_chosen);
    }
}
