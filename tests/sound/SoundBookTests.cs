/*
 * Renders small JSON recipes through SoundBook and checks the names, bytes and marks that come
 * out. Open writes a recipe text into a temporary folder and builds a book on it; Render's bytes
 * then go through SoundClip.Decode, so that length and loudness are judged on the samples. Dispose
 * deletes the folder with all that was written there.
 */
using Town.Sound;

namespace Town.Tests;

/// <summary>From the recipe of a sound to a file that the game plays.</summary>
public sealed class SoundBookTests : IDisposable
{
    const string Recipes = """
        {
          "ding": { "db": -4, "parts": [{ "bell": "d5 g5", "step": 0.1, "length": 0.2 }] },
          "odd": { "parts": [{ "trombone": "d5" }] },
          "song": { "key": "f major", "tempo": 120, "form": "A", "voices": { "kalimba": { "play": "kalimba" } }, "sections": { "A": { "chords": "F | C7", "kalimba": "f5 - a g | e c . ." } } }
        }
        """;

    readonly string _folder = Directory.CreateTempSubdirectory("sounds").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Overwrites the same few.json at each call. A book must therefore read its recipes when it is
    /// built: the test of marks holds two at once and expects them to differ.
    /// </summary>
    SoundBook Open(string recipes)
    {
        File.WriteAllText(Path.Combine(_folder, "few.json"), recipes);
        return new(_folder);
    }

    [Fact]
    public void What_recipes_say_can_be_heard_in_the_game()
    {
        var book = Open(Recipes);
        Assert.Equal(["ding.wav", "odd.wav", "song.ogg"], book.Names.Select(book.FileName));
        var ding = SoundClip.Decode(book.Render("ding"));
        Assert.InRange(ding.Length, 0.2f, 1.5f);
        Assert.InRange(ding.Samples.Max(), 2000, 32000);
        Assert.Equal(book.Render("ding"), Open(Recipes).Render("ding")); // the same in every run
        var song = SoundClip.Decode(book.Render("song"));
        // Eight beats at 120 a minute take 8 * 0.5 = 4 seconds.
        Assert.Equal(4, song.Length, 0.001f); // two bars, without a gap at the loop
        Assert.InRange(song.Samples.Max(), 2000, 32000);
    }

    [Fact]
    public void Turns_make_a_clip_each()
    {
        var book = Open("""{ "step": { "turns": 2, "parts": [{ "wood": "d5, g5", "length": 0.1 }, { "thump": 100 }] } }""");
        Assert.Equal(["step", "step_2"], book.Names);
        // The comma parts the turns: the first clip keeps the plain name and d5, the second gets
        // _2 and g5.
        Assert.Equal(["d5", "g5"], book.Effects.Values.Select(clip => clip.Parts("parts").First().Text("wood")));
        Assert.NotEqual(book.Render("step"), book.Render("step_2"));
        Assert.NotEqual(book.Mark("step"), book.Mark("step_2"));
    }

    [Fact]
    public void Marks_change_with_their_recipe_only()
    {
        SoundBook book = Open(Recipes), louder = Open(Recipes.Replace("-4", "-2"));
        Assert.NotEqual(book.Mark("ding"), louder.Mark("ding"));
        Assert.Equal(book.Mark("song"), louder.Mark("song"));
    }

    [Fact]
    public void Broken_recipes_are_named()
    {
        var book = Open(Recipes);
        // An unknown instrument is reported on rendering, broken JSON already on opening.
        Assert.Contains("odd", Assert.Throws<FormatException>(() => book.Render("odd")).Message);
        Assert.Contains("few.json", Assert.Throws<FormatException>(() => Open("{ \"a\": ")).Message);
        Assert.Throws<InvalidDataException>(() => SoundClip.Decode([1, 2, 3]));
    }
}
