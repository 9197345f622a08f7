/*
 * Turns stories into XML trees and plans a bundle for each. The text is written while planning,
 * because the job's mark is taken from it. The story's Write calls the step's Write, which throws
 * FormatException on a bad step; the story's Write records that with file and line and goes on, so
 * one run can report several mistakes.
 */
using System.Xml.Linq;
using Town.Art;
using Town.Engine;

namespace Town.Pack;

/// <summary>Makes a bundle of each story: a tree whose nodes are its steps.</summary>
sealed class StoryStep : IStep
{
    public IEnumerable<Job> Plan(Source source)
    {
        foreach (var story in source.Stories.Stories)
        {
            WindowStep.LoadGame();
            string text = $"{Write(source, story)}";
            yield return Job.Bundle(story.Asset, Cache.Mark(text),
                writer => writer.Add(new("template", story.Asset, story.Asset + ".xml"), text));
        }
    }

    static XElement Write(Source source, Story story)
    {
        // XElement ignores null content, so a story with an empty Around gets a
        // StoryTriggerManager without key_pos.
        var root = new XElement("Node", new XAttribute("name", story.Asset),
            new XElement("StoryTriggerManager", story.Around == "" ? null : new XAttribute("key_pos", story.Around)));
        // Cuts at the last colon: "a/b.txt:12" gives "a/b.txt", to which the step's own line is
        // added below.
        string file = story.Place[..story.Place.LastIndexOf(':')];
        try { story.CheckLength(); }
        catch (FormatException failure) { source.Problem(story.Place, failure.Message); }
        foreach (var step in story.Steps)
            try
            {
                story.CheckBackground(step);
                // Write runs before Add, so a step that fails is left out of the tree entirely.
                root.Add(new XElement("Node", new XAttribute("name", $"{step.Line} {step.Class}"), Write(source, step, story)));
            }
            catch (FormatException failure) { source.Problem($"{file}:{step.Line}", failure.Message); }
        return root;
    }

    /// <summary>
    /// A line "size 40 30" gives 40 x 30. With no such line, or only one number in it, the limit is
    /// int.MaxValue, which in effect lifts the check.
    /// </summary>
    static Vector2i SizeOf(Source source, string map) =>
        source.In("maps", $"/{map}.txt").SelectMany(file => source.Text(file).Split('\n'))
            .FirstOrDefault(static line => line.StartsWith("size ", StringComparison.Ordinal))
            ?.Split(' ') is [_, var width, var height, ..] ? Vector2i.Parse($"{width},{height}") : new(int.MaxValue, int.MaxValue);

    static XElement Write(Source source, Story.Step step, Story story)
    {
        var type = AuthoredFields.TypeOf(step.Class) ?? throw new FormatException($"there is no step {step.Class}");
        var fields = new Dictionary<string, string>(step.Fields);
        // These flags replace what the author wrote and pass through the field check below, so a
        // class lacking isTalkTrigger or goes_on is refused.
        if (!step.IsLesson) fields["isTalkTrigger"] = "yes";
        if (step.Goes) fields["goes_on"] = "yes";
        if (story.Around != "" && AuthoredFields.Field(type, "use_reference_pos") is not null) fields["use_reference_pos"] = "yes";
        foreach (var (name, value) in fields)
        {
            var field = AuthoredFields.Field(type, name) ?? throw new FormatException($"{step.Class} has no field {name}");
            // Cells count from 0: on a map 40 wide, x = 39 passes and x = 40 is refused.
            if (AuthoredFields.Parse(field.FieldType, value, static (_, _) => null) is Vector2i cell
                    && SizeOf(source, story.Map) is var size && (cell.x >= size.x || cell.y >= size.y))
                throw new FormatException($"{value} is outside the map, which has {size.x} x {size.y} cells");
            if (name == "sound_id" && !source.Tables["SoundTemplate"].ContainsKey(value))
                throw new FormatException($"there is no sound \"{value}\"");
        }
        return new(step.Class, fields.Select(static field => new XAttribute(field.Key, field.Value)));
    }
}
