using System.Numerics;
using System.Xml.Linq;
using Town.Art;

namespace Town.Pack;

/// <summary>Things of the map: a bundle for each, with its pictures and the template that puts them together.</summary>
sealed class ModelStep : IStep
{
    const float WorldUnits = 2; // an art unit is two cells, so its pictures shrink to half in world units

    public IEnumerable<Job> Plan(Source source) => Drawn(source).Concat(Sites(source));

    /// <summary>While a building is raised it looks like its name with the stage behind it. Those without a recipe of their own are plain building sites.</summary>
    static IEnumerable<Job> Sites(Source source) =>
        from row in source.Tables["MapBuildingTemplate"].Values
        from stage in (int[])[1, 2, 3]
        where row.Json.TryGetProperty($"stageCost{stage}", out _)
        let name = $"{row.Text("resName")}_{stage}"
        where !source.Recipes.Has(name)
        group row by name into same
        let size = (same.First().Number("sizeX"), same.First().Number("sizeY"))
        let site = source.Recipes[size switch { (2, 2) => "site-small", (6, 4) => "site-long", (6, 6) => "site-large", _ => "site" }]
        select Job.Bundle(same.Key, source.Recipes.Mark(site), writer => new Model(writer, same.Key, source.Gallery[site.Name], site).Write());

    static IEnumerable<Job> Drawn(Source source) =>
        from recipe in source.Recipes.All
        where recipe.Kind == Kind.Thing
        select Job.Bundle(recipe.Name, source.Recipes.Mark(recipe), writer => new Model(writer, recipe.Name, source.Gallery[recipe.Name], recipe).Write(), recipe.Settings.Has("figure") || recipe.Settings.Has("frames") ? "machines" : "");

    /// <summary>One model on its way into a bundle.</summary>
    sealed class Model(BundleWriter writer, string name, Sheet sheet, Recipe recipe)
    {
        readonly string _file = name + ".png";
        readonly XElement _root = new("Node", new XAttribute("name", name), new XAttribute("layer", "MapUnit"));

        public void Write()
        {
            writer.Add(new("sheet", _file, _file), sheet.File);
            foreach (var piece in sheet.Pieces) WriteSprite(piece);
            if (recipe.Settings.Has("figure")) Figure(recipe.Settings.Text("figure"));
            else Thing(recipe.Settings.Count("frames", 0));
            writer.Add(new("template", name, name + ".xml") { ["needs"] = string.Join(' ', sheet.Pieces.Select(static piece => piece.Name)) }, _root.ToString());
        }

        void WriteSprite(Piece piece)
        {
            float width = piece.Area.Width, height = piece.Area.Height, unit = UnitOf(piece);
            writer.Add(new("sprite", piece.Name, _file)
            {
                ["area"] = BundleWriter.Text(piece.Area.Left, piece.Area.Top, width, height),
                ["pivot"] = BundleWriter.Text(piece.Anchor.X / width, 1 - piece.Anchor.Y / height),
                ["unit"] = BundleWriter.Text(unit),
                ["outlines"] = string.Join(';', piece.Outlines.Select(outline => BundleWriter.Text(outline.SelectMany(point => new[] { (point.X - piece.Anchor.X) / unit, (piece.Anchor.Y - point.Y) / unit })))),
            });
        }

        /// <summary>A picture that stands still, and one on top of it for what moves: while the building works, or always.</summary>
        void Thing(int frames)
        {
            _root.Add(Shown("still"), new XElement("Shape"));
            if (recipe.Settings.Has("layer")) _root.Element("SpriteRenderer")!.Add(new XAttribute("sortingLayer", recipe.Settings.Count("layer", 0)));
            if (frames > 0)
            {
                string[] pictures = [.. Enumerable.Range(0, frames).Select(static i => $"{i}")];
                bool always = recipe.Settings.Has("always");
                _root.Add(new XElement("Node", new XAttribute("name", "moving"), new XAttribute("layer", "MapUnit"), Shown("0"), new XElement("Shape")));
                float rate = recipe.Settings.Number("rate", 10);
                Clips(Clip("idle", always ? pictures : pictures[..1], rate, "moving"), Clip("work", pictures, rate, "moving"));
                _root.Add(always ? new XElement("ClipPlayer", new XAttribute("clips", name)) : Animator("building"));
            }
            var still = sheet["still"];
            if (recipe.Cells.Width == 0 || still.Outlines.Length == 0) return;
            // Labels hang over the middle of what can be seen.
            var seen = still.Outlines.SelectMany(static outline => outline).ToList();
            Anchors(new((recipe.Cells.Width + recipe.Cells.Depth) * Studio.CellX / 2 * WorldUnits, (still.Anchor.Y - seen.Min(static point => point.Y)) / UnitOf(still)));
        }

        /// <summary>Somebody who walks about: his shadow below him, his clips, and a machine that chooses among them.</summary>
        void Figure(string kind)
        {
            var strips = Figures.Of(kind);
            string first = strips[0].Pictures.First();
            Clips([.. strips.Select(strip => Clip(strip.Name, [.. strip.Pictures], strip.Frames / strip.Seconds, "", strip.Call))]);
            _root.Add(
                new XElement("Node", new XAttribute("name", "shadow"), new XAttribute("layer", "MapUnit"), Shown("shadow")),
                new XElement("Node", new XAttribute("name", "spr_anim"), new XAttribute("layer", "MapUnit"), Shown(first), new XElement("Shape"), Animator(kind == "animal" ? "animal" : "actor"), kind == "animal" ? null : new XElement("ActorAnimationEventListener")));
            var piece = sheet.Still;
            Anchors(new(Figures.Middle(kind) * 2 * Studio.CellX * WorldUnits, piece.Anchor.Y / UnitOf(piece)));
        }

        void Anchors(Vector2 top) => _root.Add(
            new XElement("Node", new XAttribute("name", "hud"), new XAttribute("place", BundleWriter.Text(top.X, top.Y)), new XElement("ObjHudNode"), new XElement("ObjArrowNode")),
            new XElement("Node", new XAttribute("name", "tips"), new XAttribute("place", BundleWriter.Text(top.X, top.Y * 0.7f)), new XElement("ObjTipsNode")));

        void Clips(params XElement[] clips) => writer.Add(new("clips", name, name + ".clips.xml"), new XElement("Clips", clips).ToString());

        static XElement Clip(string clip, string[] pictures, float rate, string node, string call = "") => new("Clip", new XAttribute("name", clip), new XAttribute("loops", "yes"),
            new XElement("Frames", new XAttribute("of", node), new XAttribute("show", string.Join(' ', pictures)), new XAttribute("rate", rate)), call == "" ? null : new XElement("Event", new XAttribute("call", call)));

        static XElement Shown(string sprite) => new("SpriteRenderer", new XAttribute("sprite", sprite));

        XElement Animator(string machine) => new("Animator", new XAttribute("machine", machine), new XAttribute("clips", name));

        /// <summary>Points per world unit.</summary>
        float UnitOf(Piece piece) => Studio.Unit / WorldUnits * recipe.Settings.Number("detail", 1) * (piece.Name == "shadow" ? Gallery.ShadowDetail : 1);
    }
}
