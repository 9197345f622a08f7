/*
 * Turns the indented lines of one story into steps for the game, and gathers the texts in them
 * under numbered keys. Read tries speech first, then captions, then "save", and then Act, Direct
 * and Teach in turn; the first that knows the line adds its steps through Add or Lesson. Names of
 * people, things, pictures and buttons are looked up in StoryNames. The object keeps state between
 * lines, namely the light that is on and the two portraits, so it serves one story and must get
 * its lines in order. Finish comes after the last one.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Town.Pack;

/// <summary>Turns the lines of a story into steps: <c>content/story/stories/README.md</c> lists them.</summary>
sealed partial class StoryLines(StoryNames names, string story)
{
    /// <summary>
    /// In characters, not words. Text refuses anything longer.
    /// </summary>
    const int LONGEST_ENGLISH = 90, LONGEST_CHINESE = 36;
    /// <summary>What the packer calls the light of a model.</summary>
    const string LAMP = "lantern";

    /// <summary>In yawns: the thing that the story is about, and the person who leads.</summary>
    const string EVENT = "It", LEADER = "Leader";

    /// <summary>As near as the camera comes: people are small. Afterwards the player's own zoom returns.</summary>
    const string CLOSE = "15";

    const string PAN_SECONDS = "1.5";

    /// <summary>The least for a picture, or for words on black.</summary>
    const int CAPTION_SECONDS = 4;

    readonly List<(string Key, string English, string Chinese, int Line)> _texts = [];

    /// <summary>Whose portraits stand on the left and on the right, as long as the same two talk.</summary>
    (string Left, string Right) _sides;
    /// <summary>
    /// Whether a light waits for its "light off". Each form of "light" sets it together with _lamp,
    /// before the step is added, because Add looks at both.
    /// </summary>
    bool _isLit;
    /// <summary>
    /// The line being read. Steps and texts take their line numbers from it, so Read sets it before
    /// anything else.
    /// </summary>
    int _line;

    /// <summary>
    /// The heading hands this very list to its Story while it is still empty, so it must be filled
    /// in place and not replaced.
    /// </summary>
    public List<Story.Step> Steps { get; } = [];

    public IReadOnlyList<(string Key, string English, string Chinese, int Line)> Texts => _texts;

    /// <param name="next">The line below, which holds the Chinese words of what somebody says.</param>
    /// <returns>Whether that line was used.</returns>
    public bool Read(int number, string line, string next)
    {
        _line = number;
        // The mark "&" at the end lets the next steps begin while this one goes on. It is cut off
        // before the line is split, so the patterns below needn't know of it.
        bool goes = line.EndsWith(" &", StringComparison.Ordinal);
        string[] words = (goes ? line[..^2] : line).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // The text is checked and gets its key before the speaker is looked up. Both forms with
        // text return true, since the Chinese line below is used up.
        if (Spoken().Match(line) is { Success: true } speech)
        {
            Say(speech.Groups["who"].Value, speech.Groups["how"].Value, speech.Groups["whom"].Value,
                Text(speech.Groups["text"].Value, next));
            return true;
        }
        if (Written().Match(line) is { Success: true } caption)
        {
            // The time comes from the English text: 20 letters give 1 + 2 = 3 and so the least, 4
            // seconds, while 60 give 1 + 6 = 7. A remark has no time, but ends with a click.
            string text = caption.Groups["text"].Value, key = Text(text, next);
            if (caption.Groups["picture"].Success)
                Add("FullScreenPictureTrigger", goes, ("icon", names.Picture(caption.Groups["picture"].Value)), ("time", TimeFor(text)),
                    ("language_id", key));
            else if (caption.Groups["at"].Success)
                Add("NPCAssistantTrigger", goes, ("text", key), ("position", caption.Groups["at"].Value.Replace(',', ' ')),
                    ("ori", "Right"), ("click_end", "yes"));
            else Add("SpotlightBlackWithTextTrigger", goes, ("desc", key), ("fade_time", "0.5"), ("duration", TimeFor(text)));
            return true;
        }
        // This adds no step but a field to the step before, so it can't be the first line of a
        // story. The order below matters: Act looks at the second word, Direct and Teach mostly at
        // the first, and a line that none of them knows is an error.
        if (words is ["save"]) Steps[^1].Fields["save_end_trigger"] = "yes";
        else if (!Act(words, goes) && !Direct(words, goes) && !Teach(words))
            throw new FormatException("unknown line; content/story/stories/README.md lists all kinds");
        return false;
    }

    /// <summary>
    /// Called when the next heading or the end of the file is reached, since only then is it
    /// certain that no "light off" follows.
    /// </summary>
    public void Finish()
    {
        if (_isLit) throw new FormatException("a light is left on: end it with \"light off\"");
    }

    /// <summary>Seconds for a text that goes by itself: children read ten letters a second, and translations are longer.</summary>
    static string TimeFor(string text) => $"{Math.Max(CAPTION_SECONDS, 1 + text.Length / 10)}";

    void Say(string who, string how, string whom, string text)
    {
        // These two aren't looked up among the names: the step names a role, EventTarget or
        // CurPlayer, in place of an id.
        if (who is EVENT or LEADER)
        {
            Add("RiftNPCTalkTriggerEx", false, ("talker", who == EVENT ? "EventTarget" : "CurPlayer"), ("talk_text", text));
            return;
        }
        string speaker = Person(who);
        if (how == "|")
        {
            string listener = Person(whom);
            // Keeps both in their places while they answer each other. After "a | b" the line "b |
            // a" changes nothing and a stays on the left; "a | c" then makes a new pair, with a on
            // the left and c on the right.
            if (_sides != (speaker, listener) && _sides != (listener, speaker)) _sides = (speaker, listener);
            Add("NPCTalkTrigger", false, ("resource_id", speaker), ("talk_anim_type", "Forward"), ("talk_text", text),
                ("left_npc_id", _sides.Left), ("right_npc_id", _sides.Right));
        }
        else if (how == "to")
            Add("NPCTalkTriggerEx", false, ("resource_id", speaker), ("faceto_resource_id", names.Any(whom)), ("talk_text", text));
        else Add("NPCTalkTriggerEx", false, ("resource_id", speaker), ("talk_anim_type", "Forward"), ("talk_text", text));
    }

    /// <summary>Reads what somebody or something does.</summary>
    bool Act(string[] words, bool goes)
    {
        // The verb is the second word, and the first may be any name. A false leaves the line to
        // the next reader, while a known verb with a wrong name or place throws.
        switch (words)
        {
            case [var who, "appears", .. var place]:
                Add("NPCAppearTrigger", goes, [("resource_id", Person(who)), .. Place(place, "position")]);
                return true;
            case [var who, "leaves"]: Add("NPCDisappearTrigger", goes, ("resource_id", Person(who))); return true;
            case [var who, "walks", .. var place]:
                Add("NPCMoveTrigger", goes, [("resource_id", Person(who)), .. Place(place, "end_pos")]);
                return true;
            case [var who, "plays", var state]:
                Add("AnimationTrigger", goes, ("resource_id", names.Any(who)), ("anim_name", state), ("play_times", "1"));
                return true;
            // StoryBook gathers the ids of these steps for the table that allows fading, so they
            // must keep this class and its resource_id.
            case [var what, "fades"]: Add(Story.FADE, goes, ("resource_id", names.Thing(what))); return true;
            case [var what, "lights"]:
                Add("LightSwitchTrigger", goes, ("controls", $"resource_id={names.Thing(what)} light_name={LAMP}"));
                return true;
            default: return false;
        }
    }

    /// <summary>Reads what camera, light and sound do.</summary>
    bool Direct(string[] words, bool goes)
    {
        // Fixed words come before the cases that take any name: "camera stays" and "light off"
        // would otherwise be read as a thing or an element. New forms of "camera" or "light"
        // belong above those.
        switch (words)
        {
            case ["camera", "event"]: Add("RiftCameraMoveTrigger", goes, ("time", PAN_SECONDS)); return true;
            case ["walk", "event"]: Add("RiftNPCMoveTrigger", goes); return true;
            case ["light", "event"]:
                _isLit = true;
                // Remembers which step puts this light out, because "light off" doesn't say which
                // light it means.
                _lamp = "RiftSpotlightFadeoutTrigger";
                Add("RiftSpotlightFadeinTrigger", goes);
                return true;
            case ["camera", "follows", var who]: Add("CameraFollowStartTrigger", goes, ("resource_id", Person(who))); return true;
            case ["camera", "stays"]: Add("CameraFollowEndTrigger", goes); return true;
            // A cell is a place by itself; any other word falls through to the next case and is
            // looked up as a person or thing.
            case ["camera", var cell] when IsCell(cell):
                Add("CameraMoveTrigger", goes, ("start_pos", "-1,-1"), ("end_pos", cell), ("time", PAN_SECONDS), ("z_position", CLOSE));
                return true;
            case ["camera", var what]:
                Add("CameraMoveTrigger", goes, ("start_pos", "-1,-1"), ("end_pos_type", "NPCPosition"),
                    ("end_resource_id", names.Any(what)), ("time", PAN_SECONDS), ("z_position", CLOSE));
                return true;
            case ["light"]: (_isLit, _lamp) = (true, "SpotlightFadeoutTrigger"); Add("SpotlightFadeinTrigger", goes); return true;
            case ["light", "off"]:
                // Cleared before the step is added, so that the step which ends the light doesn't
                // count as a lesson.
                _isLit = false;
                Add(_lamp, goes, _lamp == "MaskOrthLightTrigger" ? [("is_click_end", "no")] : []);
                return true;
            case ["light", var element]:
                // From here to "light off" each step counts as a lesson, this one included.
                // CheckLength therefore leaves them out of the time that the player has to watch.
                _isLit = true;
                _lamp = "MaskOrthLightTrigger";
                Add("MaskOrthLightTrigger", goes, ("alpha", "0.6"), ("softness", "12"), ("Radius", "16"), ("mode", "Target"),
                    ("item_name", names.Element(element)), ("is_click_end", "no"));
                return true;
            case ["black"]: Add("SpotlightBlackTrigger", goes); return true;
            case ["black", "in"]: Add("SpotlightBlackInTrigger", goes); return true;
            case ["black", "out"]: Add("SpotlightBlackOutTrigger", goes); return true;
            case ["picture", var picture]:
                Add("FullScreenPictureTrigger", goes, ("icon", names.Picture(picture)), ("time", $"{CAPTION_SECONDS}"));
                return true;
            // Never goes on in the background, even with "&": it waits for the player.
            case ["slides", var slides]: Add("StoryReviewTrigger", false, ("reviewId", slides)); return true;
            case ["sound", var sound]: Add("SoundTrigger", goes, ("sound_id", sound)); return true;
            case ["shake"]: Add("CameraShakeTrigger", goes, ("amplitude_y", "0.15"), ("duration", "1")); return true;
            // The step takes whole milliseconds: "wait 1.5" gives 1500, which Story.Step turns
            // back into 1.5 seconds.
            case ["wait", var seconds]: Add("DelayTrigger", goes, ("delayTime", $"{(int)(1000 * Number(seconds))}")); return true;
            // Any step can be written by its class, with its fields as they are. Only the first
            // "=" divides, so controls=light_name=x gives the field "controls" the value
            // "light_name=x". A value can't hold a space, because the line is already split there.
            case [var step, .. var fields] when step.EndsWith("Trigger", StringComparison.Ordinal):
                Add(step, goes, [.. fields.Select(static field => field.Split('=', 2) is [var name, var value]
                    ? (name, value)
                    : throw new FormatException($"\"{field}\" isn't a field with a value, such as duration=1"))]);
                return true;
            default: return false;
        }
    }

    /// <summary>
    /// The step that the next "light off" adds. It keeps its value after that, so it only tells
    /// something together with _isLit.
    /// </summary>
    string _lamp = "";

    /// <summary>Reads what the player is to do: a finger shows it.</summary>
    bool Teach(string[] words)
    {
        // The last reader to be asked. Its steps wait for the player, so "&" has no effect on
        // them. For "tap" and "show", a button is tried before a thing on the map, since the case
        // for things takes any word.
        switch (words)
        {
            case ["tap", var element] when IsElement(element):
                Lesson("UIButtonTrigger", ("button_name", names.Element(element)));
                return true;
            case ["tap", var thing]: Lesson("GotoMapResourceTrigger", ("resource_id", names.Any(thing))); return true;
            case ["open", var chest]: Lesson("GotoMapChestTrigger", ("chest_id", names.Thing(chest))); return true;
            case ["mine", var thing]:
                Lesson("MineMapResourceTrigger", ("resource_id", names.Thing(thing)), ("show_finger", "yes"));
                return true;
            case ["go", var map]: Lesson("GotoMapTrigger", ("mapId", map)); return true;
            case ["show", "map"]: Lesson("PointOutTrigger"); return true;
            case ["show", var element] when IsElement(element):
                Lesson("PointOutTrigger", ("button_name", names.Element(element)));
                return true;
            case ["show", var thing]: Lesson("PointOutTrigger", ("resource_id", names.Any(thing))); return true;
            case ["place", var building]: Lesson("GotoShopBuildingTrigger", ("building_id", names.Thing(building))); return true;
            case ["harvest"]: Crops("no"); return true;
            case ["sow", _]: Crops("yes"); return true;
            default: return false;
        }

        void Crops(string plants)
        {
            // One line becomes three lessons, in this order: go to the field, work on it, and
            // point it out. "harvest" and "sow" differ only in is_plant.
            Lesson("GotoCropsTrigger", ("resource_id", names.Thing("field")), ("is_plant", plants));
            Lesson("CropsTrigger", ("is_plant", plants), ("need_guide_anim", "yes"));
            Lesson("PointOutCropsTrigger", ("is_plant", plants));
        }
    }

    void Lesson(string step, params (string, string)[] fields)
    {
        Add(step, false, fields);
        // IsLesson can only be set while a step is made, so the step just added is replaced by a
        // copy that has it.
        Steps[^1] = Steps[^1] with { IsLesson = true };
    }

    /// <summary>
    /// Every step passes through here and gets its line number. While an element is lit, any step
    /// becomes a lesson. The names of the fields must differ, or ToDictionary throws.
    /// </summary>
    void Add(string step, bool goes, params (string Name, string Value)[] fields) =>
        Steps.Add(new(_line, step, goes, fields.ToDictionary(static field => field.Name, static field => field.Value))
        {
            IsLesson = _isLit && _lamp == "MaskOrthLightTrigger"
        });

    /// <summary>A cell, or a place beside a thing and how many cells away.</summary>
    (string, string)[] Place(string[] words, string field) => words switch
    {
        [var cell] when IsCell(cell) => [(field, cell)],
        [var thing] => [("end_resource_id", names.Any(thing)), ("end_cells", "1")],
        [var thing, var away] => [("end_resource_id", names.Any(thing)), ("end_cells", $"{(int)Number(away)}")],
        _ => throw new FormatException("a place is a cell (60,82), or a thing and perhaps how many cells away from it (mill 2)")
    };

    /// <summary>
    /// StoryBook catches this exception and reports it with the line, so a wrong name costs one
    /// step and not the whole run.
    /// </summary>
    string Person(string name) => names.Person(name) ?? throw new FormatException($"there is nobody called \"{name}\"");

    string Text(string english, string chinese)
    {
        chinese = chinese.Trim();
        // From 0x2E80 on, Unicode has the Chinese signs and their radicals. One such sign is
        // enough, so names and digits may stand among them; a line without any shows that the
        // translation is missing.
        if (!chinese.Any(static sign => sign >= 0x2E80)) throw new FormatException("the next line must be the same text in Chinese");
        if (english.Length > LONGEST_ENGLISH)
            throw new FormatException($"the text has {english.Length} characters, but {LONGEST_ENGLISH} are the most");
        if (chinese.Length > LONGEST_CHINESE)
            throw new FormatException($"the Chinese text has {chinese.Length} characters, but {LONGEST_CHINESE} are the most");
        // Counts the texts of this story from 1: the third text of story 10030 gets
        // "story.10030.03". A text put in between therefore moves the keys of all that follow.
        string key = $"story.{story}.{_texts.Count + 1:D2}";
        _texts.Add((key, english, chinese, _line));
        return key;
    }

    /// <summary>Whether a word names something in the interface, not on the map.</summary>
    static bool IsElement(string word) => word.StartsWith("btn_", StringComparison.Ordinal) || word.Contains('/');

    /// <summary>
    /// "60,82" is a cell; "-1,-1" and "60, 82" are not.
    /// </summary>
    static bool IsCell(string word) => CellPattern().IsMatch(word);

    /// <summary>
    /// Always takes a point for decimals, whatever the language of the machine. Anything that isn't
    /// a number throws a FormatException, which is reported like other bad lines.
    /// </summary>
    static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);

    [GeneratedRegex(@"^\d+,\d+$")]
    private static partial Regex CellPattern();

    /// <summary>
    /// The colon must follow the speaker, or the one spoken to: "a: Hi", "a to b: Hi" and "a | b:
    /// Hi". A name is one word of letters, digits, "_" and "-".
    /// </summary>
    [GeneratedRegex(@"^(?<who>[\w-]+)( (?<how>to|\|) (?<whom>[\w-]+))?: (?<text>.+)$")]
    private static partial Regex Spoken();

    /// <summary>
    /// Only one of the groups "picture" and "at" can match, and a plain caption has neither; Read
    /// picks the step by that. "remark -20,40: Look" puts "-20,40" into "at", which becomes the
    /// position "-20 40".
    /// </summary>
    [GeneratedRegex(@"^(caption|picture (?<picture>[\w-]+):|remark (?<at>-?\d+,-?\d+):) (?<text>.+)$")]
    private static partial Regex Written();
}
