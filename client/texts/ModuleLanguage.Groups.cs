namespace Town;

// Texts that name other texts: "{reward.got,{item.egg},3}".
public partial class ModuleLanguage
{
    /// <summary>Replaces every group in braces by its text: the first part of a group is an id, the others fill the placeholders.</summary>
    [ForScripts] public string FormatTextEx(string? format)
    {
        if (string.IsNullOrEmpty(format) || !format.AsSpan().ContainsAny('{', '}')) return format ?? "";
        Parser outermost = new(this, null), current = outermost;
        int start = 0;
        for (int i = 0; i < format.Length; i++)
        {
            if (format[i] is not ('{' or '}')) continue;
            current.Add(format[start..i]);
            current = format[i] == '{' ? new(this, current) : current.Push() ?? current;
            start = i + 1;
        }
        current.Add(format[start..]);
        current.Finish();
        return outermost.Text;
    }

    /// <summary>An open group, or the text around all of them.</summary>
    sealed class Parser(ModuleLanguage lang, Parser? parent)
    {
        Parser? _parent = parent;

        public string Text { get; private set; } = "";

        public void Add(string text) => Text += text;

        public string GetResult() => Text.Split(',') switch
        {
            [""] => "",
            [var id] => lang.GetText(id),
            [var id, .. var param] => lang.FormatText(id, param),
            _ => ""
        };

        /// <summary>Closes the group and goes back to the one around it.</summary>
        public Parser? Push()
        {
            var around = _parent;
            around?.Add(GetResult());
            _parent = null;
            return around;
        }

        public void Finish()
        {
            for (var group = this; group is not null;) group = group.Push();
        }
    }
}
