/*
 * Reads all story files and fills the tables from them, all within the constructor. Read cuts a
 * file into stories: a line that isn't indented is a heading, which Head turns into a Story, and
 * the indented lines below go to a StoryLines that fills the same list of steps. A bad line is
 * noted as a problem with its place, and reading goes on. Only when every file is read are the
 * rows of the stories added, and then the list of what may fade, which needs the steps of all
 * stories.
 */
using System.Text.Json;

namespace Town.Pack;

/// <summary>All stories of <c>content/*/stories/NAME.txt</c>, many to a file, with the texts in them.</summary>
sealed class StoryBook
{
    /// <summary>
    /// The map of a story whose heading names none, unless entering a map starts it.
    /// </summary>
    const string HOME = "1";

    readonly Source _source;
    /// <summary>
    /// Made at the first heading, so without stories the names are never loaded.
    /// </summary>
    readonly Lazy<StoryNames> _names;

    public StoryBook(Source source)
    {
        _source = source;
        _names = new(() => new(source));
        foreach (string file in source.In("stories", ".txt")) Read(file, source.Text(file).Split('\n'));
        foreach (var story in Stories) source.Tables.Add("StoryTemplate", story.Id, story.Place, story.Row);
        AllowFading();
    }

    /// <summary>Tells the server what it may take away for stories: only what one of them lets fade.</summary>
    void AllowFading()
    {
        var kinds = Stories.SelectMany(static story => story.Steps).Where(static step => step.Class == Story.FADE)
            .Select(static step => step.Fields["resource_id"]).Distinct().ToList();
        // Without a fading step there is no row at all. Two kinds, 12 and 34, give the value
        // "12|34".
        if (kinds.Count > 0)
            _source.Tables.Add("ModuleConfig", "story.fading", "",
                JsonSerializer.SerializeToElement(new { module = "story", key = "fading", type = "str", value = string.Join('|', kinds) }));
    }

    public List<Story> Stories { get; } = [];

    public List<(string Key, string English, string Chinese, string Place)> Texts { get; } = [];

    void Read(string file, string[] lines)
    {
        StoryLines? body = null;
        // When Read returns true it has used the line below as well, and the extra step of i
        // passes over it. That line is handed on as it stands, so no blank line or remark may come
        // between a text and its Chinese.
        for (int i = 0; i < lines.Length; i++)
        {
            // Only the end is trimmed, which also removes a carriage return: the space at the
            // start tells a step from a heading.
            string line = lines[i].TrimEnd();
            if (line.Trim() is "" or ['#', ..]) continue;
            string place = $"{file}:{i + 1}";
            try
            {
                if (line[0] != ' ')
                {
                    End();
                    var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
                    // Set before Head can throw, so the lines below a bad heading are still
                    // checked instead of being reported as having no heading.
                    body = new(_names.Value, words[0]);
                    Stories.Add(Head(place, words, body.Steps));
                }
                else if (body is null) throw new FormatException("a story must begin with its heading, which isn't indented");
                else if (body.Read(i + 1, line.Trim(), i + 1 < lines.Length ? lines[i + 1] : "")) i++;
            }
            catch (FormatException failure) { _source.Problem(place, failure.Message); }
        }
        // The last story has no heading after it that would end it.
        End();

        void End()
        {
            if (body is null) return;
            try { body.Finish(); }
            catch (FormatException failure) { _source.Problem(Stories[^1].Place, failure.Message); }
            Texts.AddRange(body.Texts.Select(text => (text.Key, text.English, text.Chinese, $"{file}:{text.Line}")));
        }
    }

    /// <summary>Reads the head of a story: "10030 buildBuilding 2010101 0 guide map 1 around 85,90 leads 25001,25005 with 25002".</summary>
    Story Head(string place, string[] words, List<Story.Step> steps)
    {
        if (words.Length < 2 || !int.TryParse(words[0], out _))
            throw new FormatException("a story must begin with its number and what starts it, such as \"10030 receiveTask 1004\"");
        // Parameters run from the third word to the first keyword. In "10030 buildBuilding 2010101
        // 0 guide map 1" that is "guide" at index 4, so they are 2010101 and 0. Without a keyword
        // they run to the end.
        int end = Array.FindIndex(words, 2, static word => word is "guide" or "map" or "around" or "leads" or "gives");
        string[] param = words[2..(end < 0 ? words.Length : end)];
        if (param.Length > 2) throw new FormatException($"{words[1]} takes two parameters at most");
        string param1 = param.ElementAtOrDefault(0) ?? "", param2 = param.ElementAtOrDefault(1) ?? "";
        // Without leaders LedMaps must be empty: All is true for an empty list and would pick
        // every map. The ids are looked for with their quotes, so 2500 isn't found in "25001".
        string[] leaders = Word("leads").Split(',', StringSplitOptions.RemoveEmptyEntries);
        if (Word("gives") != "" && words[1] != QMConfig.STORY_TRIGGER_TYPE_FINISHTASK)
            throw new FormatException($"\"gives\" only works after {QMConfig.STORY_TRIGGER_TYPE_FINISHTASK}");
        // For an arrival the first parameter is the map itself, so it also serves as Map if the
        // heading names none, and a missing second parameter becomes "0". "map any" gives an empty
        // Map.
        bool isArrival = words[1] == QMConfig.STORY_TRIGGER_TYPE_ENTERMAP;
        return new(place, words[0], words[1])
        {
            Param1 = param1,
            Param2 = isArrival && param2 == "" ? "0" : param2,
            Map = Word("map") switch { "any" => "", "" => isArrival ? param1 : HOME, var map => map },
            IsGuide = words.Contains("guide"),
            Around = Word("around"),
            Leaders = leaders,
            LedMaps = leaders is [] ? [] : [.. _source.Tables["MapTemplate"]
                .Where(map => leaders.All(leader => map.Value.Text("playerIdList").Contains($"\"{leader}\"", StringComparison.Ordinal)))
                .Select(static map => map.Key)],
            Followers = Word("with").Split(',', StringSplitOptions.RemoveEmptyEntries),
            Gift = Word("gives"),
            Steps = steps
        };

        // The word after a keyword, or an empty text if the keyword is missing or comes last.
        string Word(string name) => Array.IndexOf(words, name) is var at and > 0 && at + 1 < words.Length ? words[at + 1] : "";
    }
}
