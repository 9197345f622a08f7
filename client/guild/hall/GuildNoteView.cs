/*
 * Opens with an empty input and hands the trimmed text to the callback after closing; sending is
 * left to the caller.
 */
namespace Town;

/// <summary>Lets the player write a letter to all members.</summary>
public sealed class GuildNoteView : LayoutBase, IForMembers
{
    public Node mask, btnClose, btnSend;
    public TextInput inpNote;

    Action<string>? _callback;

    [Sample("circle-note")] static void Show() => Show(static _ => { });

    public static void Show(Action<string> callback) => Open<GuildNoteView>(view =>
    {
        view._callback = callback;
        view.inpNote.Text = "";
        view.inpNote.StartWriting();
    });

    protected override void OnCreated()
    {
        inpNote.Limit(ModuleGuild.GuildMsgLimit);
        btnSend.OnTap(Send);
    }

    void Send()
    {
        string text = inpNote.Text.Trim();
        // Spaces alone count as empty: the window stays open and the callback is kept for another
        // try.
        if (text == "")
        {
            moduleView.ShowStaticTipsWithId("ui.guild.input.empty");
            return;
        }
        // Cleared before closing, so that a second tap can't deliver the letter twice.
        var callback = _callback;
        _callback = null;
        Hide();
        callback?.Invoke(text);
    }
}
