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
            yield return Job.Bundle(story.Asset, Cache.Mark(text), writer => writer.Add(new("template", story.Asset, story.Asset + ".xml"), text));
        }
    }

    static XElement Write(Source source, Story story)
    {
        var root = new XElement("Node", new XAttribute("name", story.Asset), new XElement("StoryTriggerManager", story.Around == "" ? null : new XAttribute("key_pos", story.Around)));
        string file = story.Place[..story.Place.LastIndexOf(':')];
        foreach (var step in story.Steps)
            try { root.Add(new XElement("Node", new XAttribute("name", $"{step.Line} {step.Class}"), Write(step, story))); }
            catch (FormatException failure) { source.Problem($"{file}:{step.Line}", failure.Message); }
        return root;
    }

    static XElement Write(Story.Step step, Story story)
    {
        var type = AuthoredFields.TypeOf(step.Class) ?? throw new FormatException($"there is no step {step.Class}");
        var fields = new Dictionary<string, string>(step.Fields);
        if (!step.IsLesson) fields["isTalkTrigger"] = "yes";
        if (step.Goes) fields["goes_on"] = "yes";
        if (story.Around != "" && AuthoredFields.Field(type, "use_reference_pos") is not null) fields["use_reference_pos"] = "yes";
        foreach (var (name, value) in fields)
        {
            var field = AuthoredFields.Field(type, name) ?? throw new FormatException($"{step.Class} has no field {name}");
            AuthoredFields.Parse(field.FieldType, value, static (_, _) => null);
        }
        return new(step.Class, fields.Select(static field => new XAttribute(field.Key, field.Value)));
    }
}
