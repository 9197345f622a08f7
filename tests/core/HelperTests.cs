/*
 * Fixes the results of shared helpers: cells, compression, files, random numbers, values of
 * tables, JSON, cached values, access by name and rewards. The tests do not build on each other
 * and compare with literal values, so a change of rounding, layout or number sequence fails here.
 * Those that write to disk use a temporary folder or a TestContent of their own. Utils.Random is
 * shared, so the test of its sequence seeds it first.
 */
using System.Text;

namespace Town.Tests;

/// <summary>The small tools that client and server share.</summary>
public sealed class HelperTests
{
    /// <summary>
    /// Rounding halves away from zero would turn 2.5 into 3 and -2.5 into -3; to the even neighbour
    /// they become 2 and -2, while 3.5 still goes up to 4.
    /// </summary>
    [Theory]
    [InlineData(2.5f, -2.5f, "(2, -2)")]
    [InlineData(3.5f, 0.49f, "(4, 0)")]
    [InlineData(-0.5f, -1.5f, "(0, -2)")]
    public void Cells_round_halves_to_the_even_one(float x, float y, string cell) =>
        Assert.Equal(cell, new Vector2i(new Vector2(x, y)).ToString());

    [Fact]
    public void Cells_calculate()
    {
        // Index 7 writes Y, so the cell is (3, 4) from here on: its length is 5, the square of
        // that 25, and 3 + 4 = 7.
        var cell = new Vector2i(3, -4) { [7] = 4 };
        Assert.Equal(new Vector2i(4, 3), cell.perp);
        Assert.Equal(new Vector2(0.6f, 0.8f), cell.normalized);
        Assert.Equal((5f, 25, 7), (cell.magnitude, cell.sqrMagnitude, cell.manhattanMagnitude));
        Assert.Equal(new Vector2(4.5f, 6), 1.5f * cell);
        // Dividing zero by its length of zero gives NaN and no exception, so a caller has to look
        // out for an empty direction.
        Assert.True(float.IsNaN(Vector2i.zero.normalized.X));
        Assert.NotEqual(new Vector2i(1, 2), new Vector2i(2, 1));
    }

    [Fact]
    public void Deflated_bytes_come_back_and_damaged_ones_fail()
    {
        var chance = new Random(1);
        foreach (int size in new[] { 0, 1, 5000, 300_000 })
        {
            byte[] bytes = new byte[size];
            // The first half stays zero and packs well, the second is noise and hardly packs at
            // all. The fixed seed makes the bytes the same in each run.
            chance.NextBytes(bytes.AsSpan(size / 2));
            byte[] zip = GZIPWrapper.ZipBytes(bytes, 9);
            Assert.Equal(0x78, zip[0]);
            Assert.Equal(bytes, GZIPWrapper.UnzipBytes(zip));
            // The zlib format puts 2 bytes of header before the deflated data and 4 bytes of
            // checksum after it. Cutting off both leaves the bare data; cutting 5 at the end, as
            // below, also takes its last byte.
            Assert.Equal(bytes, GZIPWrapper.UnzipBytesWithoutHeader(zip[2..^4]));

            Assert.Throws<InvalidDataException>(() => GZIPWrapper.UnzipBytes(zip[..^1]));
            Assert.Throws<InvalidDataException>(() => GZIPWrapper.UnzipBytes(zip[..(zip.Length / 2)]));
            Assert.Throws<InvalidDataException>(() => GZIPWrapper.UnzipBytes(zip[2..]));
            Assert.Throws<InvalidDataException>(() => GZIPWrapper.UnzipBytesWithoutHeader(zip));
            Assert.Throws<InvalidDataException>(() => GZIPWrapper.UnzipBytesWithoutHeader(zip[2..^5]));
            // Damages only the checksum, so the data still unpacks and the comparison has to catch
            // it. It comes last because it changes the array that the other checks slice.
            zip[^1] ^= 1;
            Assert.Throws<InvalidDataException>(() => GZIPWrapper.UnzipBytes(zip));
        }
    }

    [Fact]
    public void An_archive_holds_one_file()
    {
        string folder = Directory.CreateTempSubdirectory("town").FullName;
        string from = $"{folder}/letter.txt", zip = $"{folder}/letter.zip", to = $"{folder}/back.txt";
        File.WriteAllText(from, "Dear Tilda");
        // The target exists and is longer than the letter; if unpacking did not shorten it, the
        // old tail would follow the new text.
        File.WriteAllText(to, "something much longer that was there before");
        GZIPWrapper.ZipFile(from, zip, 5);
        GZIPWrapper.UnzipFile(zip, to);
        Assert.Equal("Dear Tilda", File.ReadAllText(to));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Files_are_read_from_the_writeable_root_first_and_never_outside()
    {
        using var content = new TestContent();
        var files = FileManager.Instance;
        content.File("a/letter.txt", "packed");
        Assert.Equal("packed", files.ReadAllText("a/letter.txt"));
        Assert.Equal("packed", files.ReadAllTextByFullPath(new Uri(files.GetReadOnlyPath() + "a/letter.txt").AbsoluteUri));
        // The packed file stays where it is; the one of the same name under the writeable root now
        // hides it.
        files.WriteAllBytes(files.GetWriteablePath() + "a/letter.txt", "own"u8.ToArray());
        Assert.Equal("own", files.ReadAllText("a/letter.txt"));
        Assert.True(files.IsFileExist("a/letter.txt") && files.IsFileExist(files.GetWriteablePath() + "a/letter.txt"));
        Assert.False(files.IsFileExist("a/none.txt"));
        // A missing file reads as empty, not as an exception, so only IsFileExist tells it from
        // one that has no content.
        Assert.Empty(files.ReadAllBytes("a/none.txt"));
        Assert.Equal("", files.ReadAllText("../content/a/letter.txt"));
        Assert.Equal("22af645d1859cb5ca6da0c484f1f37ea", FileManager.GetBytesMD5("new"u8.ToArray()));
    }

    [Fact]
    public void Seeds_give_the_same_numbers_for_ever()
    {
        Utils.Random.Seed(0);
        // An equally random but different sequence must fail too: whoever starts from the same
        // seed relies on the same numbers.
        Assert.Equal([1013904223, 1196435762, 3519870697, 2868466484],
            Enumerable.Range(0, 4).Select(_ => Utils.Random.Rand(0, uint.MaxValue)));
        Utils.Random.Seed(42);
        Assert.Equal([1083814274, 378494189, 2479403868], Enumerable.Range(0, 3).Select(_ => Utils.Random.Rand(0)));
        Assert.Equal((5u, 1u), (Utils.Random.Rand(5, 5), Utils.Random.Rand(1)));
        Assert.InRange(Utils.Random.Rand(), 0, 1);
    }

    [Theory]
    [InlineData(new int[0], -1)]
    [InlineData(new[] { 0, 0 }, -1)]
    [InlineData(new[] { 0, 3 }, 1)]
    [InlineData(new[] { 0, 0, 7, 0 }, 2)]
    public void Weights_choose(int[] weights, int index)
    {
        // At most one weight is above zero, so each draw has a single possible result and needs no
        // seed. Without any such weight the answer is -1.
        for (int i = 0; i < 20; i++) Assert.Equal(index, Utils.Random.RandomByWeight(weights));
    }

    sealed class Row
    {
        public AudioParam?[] sounds = [];

        [Newtonsoft.Json.JsonConverter(typeof(ColorsConverter))]
        public List<Vector4> colors = [];
    }

    [Fact]
    public void Cells_of_tables_hold_sounds_and_colours()
    {
        var row = Json.Read<Row>(
            """{"sounds":["*5","click","door*3","rain*0*60*9"],"colors":["FF0000","00FF0080","F","XX0000","12",120000]}""")!;
        // A missing second part becomes 1 and a missing third 100, a fourth is dropped, and
        // without a name the whole sound prints as empty.
        Assert.Equal(["", "click*1*100", "door*3*100", "rain*0*60"], row.sounds.Select(static sound => $"{sound}"));
        // Each pair of hex digits is a channel, so 80 gives 128 / 255. A pair that is missing,
        // incomplete or unreadable counts as 1: "12" is 18 / 255 in red and full in the rest. The
        // bare number 120000 is read by its digits.
        Assert.Equal([new(1, 0, 0, 1), new(0, 1, 0, 128 / 255f), Vector4.One, new(1, 0, 0, 1), new(18 / 255f, 1, 1, 1),
                new(18 / 255f, 0, 0, 1)],
            row.colors);
        Assert.ThrowsAny<Exception>(() => Json.Read<Row>("""{"sounds":["door*often"]}"""));
        Assert.ThrowsAny<Exception>(() => Json.Read<Row>("""{"colors":[["FF0000"]]}"""));
    }

    [Fact]
    public void Arrays_travel_in_a_wrapper()
    {
        Assert.Equal("""{"Items":[3,5,8]}""", JsonHelper.ToJson([3, 5, 8]));
        string[] words = ["a \"b\"", "ä\n", ""];
        Assert.Equal(words, JsonHelper.FromJson<string>(JsonHelper.ToJson(words, prettyPrint: true)));
        // Without Items the result is an empty array, not null.
        Assert.Empty(JsonHelper.FromJson<int>("{}"));
    }

    [Fact]
    public void Values_are_worked_out_once_for_each_owner()
    {
        int asked = 0;
        string? Nothing()
        {
            asked++;
            return null;
        }
        Assert.Null(ValueWhenUse.Get(Nothing));
        // The null from the first call is kept as a value, so Nothing is not run again.
        Assert.Null(ValueWhenUse.Get(Nothing));
        Assert.Equal(1, asked);
        Assert.Equal("abc", ValueWhenUse.Get(new StringBuilder("abc").ToString));
        // Same method, other target: if the method alone were the key, this would return "abc".
        Assert.Equal("x", ValueWhenUse.Get(new StringBuilder("x").ToString));
    }

    [Fact]
    public void Members_answer_to_names()
    {
        var body = new { op = "mine", id = 5 };
        Assert.Equal("5", body.GetProperty("id"));
        Assert.True(body.CheckProperty("op", "mine"));
        Assert.False(body.CheckProperty("nobody", "mine"));
        Assert.Null(body.GetProperty("nobody"));

        var row = new Row();
        row.SetField("sounds", new[] { new AudioParam("new", 2) });
        Assert.Equal("new*2*100", $"{row.sounds[0]}");
        Assert.Equal("Town.AudioParam[]", row.GetField("sounds"));
        // Reading or checking an unknown name gives null or false, but writing to one throws.
        Assert.Throws<MissingFieldException>(() => row.SetField("nobody", 1));
    }

    /// <summary>
    /// Type 6 takes the number in the id, or 0 if there is none; 7 looks up a name; 8 and 9 ignore
    /// the id. Type 13 turns 25 into -25, while 12 keeps the sign it is given.
    /// </summary>
    [Theory]
    [InlineData(6, "12", 12)]
    [InlineData(6, "bread", 0)]
    [InlineData(3, "7", 0)]
    [InlineData(7, "superMoney", 1)]
    [InlineData(7, "money", 2)]
    [InlineData(7, "spiritual", 6)]
    [InlineData(8, "whatever", 3)]
    [InlineData(9, "", 4)]
    [InlineData(13, "25", -25)]
    [InlineData(12, "-25", -25)]
    public void Rewards_stand_for_items(int type, string id, int item) =>
        Assert.Equal(item, QMConvert.ConvertRewardStrToConfigItemId(type, id));
}
