/*
 * Runs the whole way from packed files to what the player sees: opening bundles with what they
 * depend on, pooling objects made from their templates, and showing pictures as icons. The
 * constructor writes three small bundles and a manifest, then starts the client, so each test
 * begins with a running client that has opened what it needs only on request. Loading is spread
 * over frames, so a test asks, steps some frames, and then looks at the answer. Several tests
 * check what is true before the first step as well, since an answer at once and a late answer are
 * different promises.
 */
using System.Runtime.CompilerServices;
using SkiaSharp;
using Town.Pack;

namespace Town.Tests;

/// <summary>From a bundle's file to an object of the scene and an icon on the screen.</summary>
public sealed class BundleTests : ClientTest
{
    static ObjectPoolManager Pools => ObjectPoolManager.Instance;

    public BundleTests()
    {
        Bundle("thing", ("template", "thing", "<Node name='blueprint'/>"u8.ToArray()), ("picture", "red", Picture(SKColors.Red)),
            ("picture", "blue", Picture(SKColors.Blue)));
        Bundle("lonely", ("template", "lonely", "<Node name='lonely'/>"u8.ToArray()));
        Bundle("part", ("template", "part", "<Node name='part'/>"u8.ToArray()));
        // Each row of the manifest holds a name, a second column and the bundles it depends on,
        // divided by tabs. Here part needs thing, which exists, while lonely needs nothing, a
        // bundle for which no file is written; the tests of failure rest on that gap.
        var manifest = new BundleWriter();
        manifest.Add(new("manifest", "AssetBundleManifest", "manifest"),
            "thing\t00\t\nlonely\t00\tnothing\npart\t00\tthing\nscene.day\t00\t\nscene.night\t00\t");
        Content.File(Job.Bundles + "assets", manifest.Finish());
        // The files have to be in place before the client starts and looks for them.
        Start();
    }

    void Bundle(string name, params (string Kind, string Name, byte[] Content)[] assets)
    {
        var bundle = new BundleWriter();
        foreach (var asset in assets) bundle.Add(new(asset.Kind, asset.Name, asset.Name), asset.Content);
        Content.File(Job.Bundles + name, bundle.Finish());
    }

    static byte[] Picture(SKColor color)
    {
        using var surface = SKSurface.Create(new SKImageInfo(8, 8));
        surface.Canvas.Clear(color);
        using var image = surface.Snapshot();
        return image.Encode().ToArray();
    }

    /// <summary>
    /// Asks the pool for an object named like its bundle and steps ten frames for the callback to
    /// deliver it. A load that fails or takes longer gives null in spite of the return type.
    /// </summary>
    static Node Take(string name = "thing")
    {
        Node? taken = null;
        Pools.GetObject(name, name, given => taken = given);
        Step(10);
        return taken!;
    }

    /// <summary>
    /// Hides the inherited instance method, which the tests reach as base.Step for long waits. It
    /// has to be static because Take is.
    /// </summary>
    static new void Step(int frames) => EngineTest.Step(frames);

    static RawImage NewImage() => new Node("image").Add<RawImage>();

    /// <summary>
    /// Reads the texture itself, whatever the image would paint at the moment, and throws when
    /// there is none.
    /// </summary>
    static SKColor Shown(RawImage image) => SKBitmap.FromImage(image.Texture!.Image).GetPixel(0, 0);

    /// <summary>This includes assets that were ready without any wait.</summary>
    [Fact]
    public void What_nobody_uses_any_more_takes_no_memory()
    {
        Engine.Bundle.KeepsAll = false;
        var opening = Engine.Bundle.Open(AssetBundleManager.GetActualAssetBundlePath("lonely"));
        Until(() => opening.IsCompleted);
        var bundle = opening.Result!;
        var template = Load(bundle);
        // The template can be collected only if neither the bundle, which is still open here, nor
        // anything else holds on to it.
        Machine.Memory();
        Assert.False(template.IsAlive);
        bundle.Close(withAssets: false);

        // Without inlining, the only strong reference lives in a frame that is gone when memory is
        // cleared. Inlined into the test, the template could be kept alive by a leftover local and
        // the check would fail for no reason.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference Load(Bundle bundle) => new(bundle.LoadAsync<Template>("lonely").Result);
    }

    [Fact]
    public void Objects_are_used_again_in_the_order_they_were_made()
    {
        var taken = new List<Node?>();
        Pools.GetObject("thing", "thing", taken.Add);
        Pools.GetObject("thing", "thing", taken.Add);
        // The first request has to load the bundle, so no callback has run yet.
        Assert.Empty(taken);
        Step(10);
        Assert.Equal(2, taken.Distinct().Count());
        Assert.All(taken, static node => Assert.Equal(("thing", true), (node!.Name, node.Active)));

        // Moves the objects so that the last check can tell whether the pool puts the position
        // back.
        foreach (var node in taken) node!.Position = new(3, 4, 0);
        // With is_ui they wait, switched off, under ui_root.
        foreach (var node in taken) Pools.ReturnObject("thing", "thing", node!, is_ui: true);
        Assert.All(taken, static node => Assert.Equal((Pools.ui_root, false), (node!.Parent, node.Active)));
        // A waiting object is handed out within the call, with no frame in between. If the
        // callback never ran, the next line would notice, as the object would still be inactive
        // and at (3, 4, 0).
        Pools.GetObject("thing", "thing", again => Assert.Same(taken[0], again));
        Assert.Equal((default, true), (taken[0]!.Position, taken[0]!.Active));
    }

    [Fact]
    public void Idle_objects_go_after_a_while_but_not_while_the_reels_turn()
    {
        var idle = Take();
        var busy = Take();
        Pools.ReturnObject("thing", "thing", idle);
        // While input is blocked, 1860 frames do not remove the idle object; once it is allowed
        // again, 660 more are enough. The busy one was never returned, so the pool leaves it alone
        // throughout.
        ModuleSlot.IsBlockingInput = true;
        base.Step(31 * 60);
        Assert.True(idle.Exists());
        ModuleSlot.IsBlockingInput = false;
        base.Step(11 * 60);
        Assert.Equal((false, true), (idle.Exists(), busy.Exists()));
    }

    /// <summary>After a long sleep the client restarts between two frames, and the old scene lives for one more.</summary>
    [Fact]
    public void What_returns_by_itself_finds_no_fault_with_a_restart()
    {
        var effect = Take();
        effect.SetParent(null, keepPlace: false);
        var recycle = effect.Add<ParticleAutoRecycle>();
        (recycle.bundle_name, recycle.asset_name) = ("thing", "thing"); // it has no particles, so it returns in the next frame
        // The effect has to be waiting to return when the restart comes, so that its last frame
        // falls into the change of scenes.
        StartObject.Restart();
        Step(1);
        Assert.Empty(Errors);
    }

    [Fact]
    public void What_is_still_being_packed_comes_when_it_is_ready()
    {
        List<Node?> came = [];
        // Renaming the file makes the bundle look as if it had not been packed yet.
        string file = Content.Own(Job.Bundles + "part"), later = file + ".later";
        File.Move(file, later);
        // While this is held, the content folder counts as being packed, so a file that is absent
        // means "wait" and not "failed".
        using (Packing.Enter(Folders.Content))
        {
            Pools.GetObject("thing", "thing", came.Add);
            Pools.GetObject("part", "part", came.Add);
            base.Step(600);
            // Only thing has come after 600 frames. The request for part has had no answer at all,
            // not even null, or there would be two entries.
            Assert.Single(came);
            File.Move(later, file);
        }
        base.Step(60);
        Assert.Equal("part", came[^1]?.Name);
    }

    [Theory]
    [InlineData("nothing")]
    [InlineData("lonely")] // what it needs is not there
    public void What_cannot_be_loaded_comes_as_null(string name)
    {
        // Null adds 1 and an object adds 100, so a sum of 2 proves that both requests were
        // answered, and both with null.
        int answers = 0;
        Pools.GetObject(name, name, given => answers += given is null ? 1 : 100);
        Step(10);
        // No step follows, so a failure that is already known has to be answered within the call.
        Pools.GetObject(name, name, given => answers += given is null ? 1 : 100);
        Assert.Equal(2, answers);
    }

    /// <summary>
    /// Only looks up what is already open: it starts no loading, and gives null until the bundle is
    /// ready.
    /// </summary>
    static LoadedAssetBundle? Open(string name) => AssetBundleManager.GetLoadedAssetBundle(name, out _);

    [Fact]
    public void The_last_who_lets_go_closes_a_bundle_and_what_only_it_needed()
    {
        var part = AssetBundleManager.LoadAssetAsync("part", "part", typeof(Template));
        AssetBundleManager.LoadAssetAsync("part", "part", typeof(Template)); // both wait for the same bundle to open
        Assert.Null(Open("part"));
        Step(10);
        var thing = Open("thing")!;
        var closed = new List<string>();
        Open("part")!.unload += () => closed.Add("part");
        thing.unload += () => closed.Add("thing");
        AssetBundleManager.LoadAssetBundle("part");
        // The requests so far leave part with a count of 2, while thing is held once, by part and
        // not by its users.
        Assert.Equal((2, 1), (Open("part")!.m_ReferencedCount, thing.m_ReferencedCount));

        // This takes the count of part from 2 to 1, so nothing closes yet. The next call brings it
        // to 0, which closes part first and then thing, whose only holder is gone.
        AssetBundleManager.UnloadAssetBundle("part");
        Assert.Empty(closed);
        AssetBundleManager.UnloadAssetBundle("part");
        Assert.Equal(["part", "thing"], closed);
        // The template loaded from part outlives its bundle, so objects can still be made from it.
        Assert.Equal((false, false, true),
            (AssetBundleManager.IsAssetBundleDownloaded("part"), thing.m_AssetBundle.Exists(), part.GetAsset<Template>().Exists()));
        Assert.NotNull(Take("part")); // and it can be opened again
    }

    [Fact]
    public void A_bundle_that_cannot_be_had_says_so()
    {
        AssetBundleManager.LoadAssetBundle("lonely");
        Step(10);
        // The error names the bundle that was asked for, although it is the one it depends on that
        // is absent.
        Assert.Null(AssetBundleManager.GetLoadedAssetBundle("lonely", out string? error));
        Assert.Contains("lonely", error);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_scene_from_a_bundle_joins_or_replaces_the_present_one(bool isAdditive)
    {
        var old = new Node("old");
        AssetBundleManager.LoadLevelAsync("thing", "thing", isAdditive);
        Step(10);
        // An additive load leaves the old node standing, and a replacing one destroys it. In both
        // cases the template's root stands at the top of the scene.
        Assert.Equal((isAdditive, true), (old.Exists(), Scene.Find("/blueprint") is not null));
    }

    [Fact]
    public void Scripts_may_say_where_bundles_come_from()
    {
        AssetBundleManager.SetSourceAssetBundleURL("http://town.example");
        Assert.Equal("http://town.example/Android/", AssetBundleManager.GetAssetBundleBaseDownloadingURL("thing"));
        // A handler that returns null passes the question on, so part still gets the common
        // address, to which the platform's folder was added.
        AssetBundleManager.overrideBaseDownloadingURL += Other;
        Assert.Equal("elsewhere", AssetBundleManager.GetAssetBundleBaseDownloadingURL("thing"));
        Assert.Equal("http://town.example/Android/", AssetBundleManager.GetAssetBundleBaseDownloadingURL("part"));
        // The event is static, so the handler is taken off again lest it answer beyond this test.
        AssetBundleManager.overrideBaseDownloadingURL -= Other;

        static string? Other(string name) => name == "thing" ? "elsewhere" : null;
    }

    [Theory]
    [InlineData("template", "broken.xml", "<Node name='half'", typeof(Template), true)]
    [InlineData("window", "broken.xml", "<Window><Panel size='wide'/>", typeof(Template), true)]
    [InlineData("picture", "broken.png", "no picture", typeof(Texture), true)]
    [InlineData("sound", "broken.ogg", "no sound", typeof(SoundClip), false)]
    public void Something_damaged_costs_one_line_and_is_seen(string kind, string file, string content, Type type, bool hasStandIn)
    {
        var bundle = new BundleWriter();
        foreach (string shared in new[] { "looks", "cells" }) bundle.Add(new("text", shared, shared), $"<{shared}/>");
        bundle.Add(new(kind, "broken", file), content);
        // Both files are needed: lonely depends on nothing, and without that second file the load
        // would fail before it reached the damaged asset.
        Content.File(Job.Bundles + "lonely", bundle.Finish()).File(Job.Bundles + "nothing", bundle.Finish());
        // Earlier complaints are counted first, so that only those of this load are judged.
        int before = Content.Complaints.Count;
        var asset = AssetBundleManager.LoadAssetAsync("lonely", "broken", type);
        Step(10);
        // A damaged asset still finishes its load, or whoever waits for it would wait for ever.
        Assert.True(asset.IsDone());
        Assert.Contains($"lonely/{file}", Content.Complaints[before]);
        // A damaged sound has nothing to show in its place, so the test ends with its complaint.
        if (!hasStandIn) return;
        Assert.Equal(before + 1, Content.Complaints.Count);
        var sprite = asset.GetAsset<Template>()?.Make().GetBelow<SpriteRenderer>()?.Sprite?.Texture ?? asset.GetAsset<Texture>();
        Assert.Equal(96, sprite!.Width);
    }

    [Fact]
    public void A_damaged_bundle_costs_one_line()
    {
        // The bundle has not been opened since the client started, so the damaged file is the one
        // that gets read.
        Content.File(Job.Bundles + "thing", "half a file");
        int before = Content.Complaints.Count;
        AssetBundleManager.LoadAssetBundle("thing");
        Step(10);
        Assert.Contains("thing cannot be opened", Assert.Single(Content.Complaints.Skip(before)));
    }

    [Fact]
    public void An_updated_bundle_wins_until_it_is_gone()
    {
        string updated = FileManager.Instance.GetBundleWriteablePath() + "thing";
        Assert.NotEqual(updated, AssetBundleManager.GetActualAssetBundlePath("thing"));
        // An empty file is enough, since the path is chosen by whether the file exists and not by
        // what is in it.
        FileManager.Instance.WriteAllBytes(updated, []);
        Assert.Equal(updated, AssetBundleManager.GetActualAssetBundlePath("thing"));
    }

    [Fact]
    public void An_icon_that_was_replaced_on_its_way_never_shows()
    {
        var image = NewImage();
        var calls = new List<string>();
        image.SetTexture("thing", "red", () => calls.Add("red"));
        // The second request replaces the first, whose callback then never runs. The capitals show
        // that the case of a bundle's name does not matter.
        image.SetTexture("THING", "blue", () => calls.Add("blue"));
        Assert.Null(image.Texture);
        Step(10);
        Assert.Equal(SKColors.Blue, Shown(image));
        Assert.Equal(["blue"], calls);

        var second = NewImage();
        // The picture is in memory by now, so it is set and the callback runs before the call
        // returns.
        second.SetTexture(["thing", "blue"], () => calls.Add("at once"));
        Assert.Equal(SKColors.Blue, Shown(second));
        Assert.Equal("at once", calls[^1]);

        image.SetTexture("thing", "red");
        // A call without a name drops the request on its way and empties the image. Its alpha goes
        // to 0, as an image without a texture would otherwise be painted as a plain area.
        image.SetTexture();
        Step(10);
        Assert.Null(image.Texture);
        Assert.Equal(0, image.Color.A);
    }

    [Fact]
    public void Nobody_sees_the_picture_of_another_while_an_icon_is_on_its_way()
    {
        var image = NewImage();
        image.Texture = new(SKImage.FromEncodedData(Picture(SKColors.Lime))); // the one from the template
        image.SetTexture("thing", "red");
        // The template's own picture is hidden as soon as a first icon is asked for, so that no
        // wrong picture shows for some frames.
        Assert.Equal(SKColors.Empty, Painted());
        Step(10);
        Assert.Equal(SKColors.Red, Painted());
        image.SetTexture("thing", "blue");
        Assert.Equal(SKColors.Red, Painted()); // the old picture stays, so that nothing flickers
        Step(10);
        Assert.Equal(SKColors.Blue, Painted());
        // Switching the image off and on ends the right of the old picture to stay. The next
        // request therefore paints nothing while it waits, where the one for blue above kept red.
        image.Node.SetActive(false);
        image.Node.SetActive(true);
        image.SetTexture("thing", "none");
        Assert.Equal(SKColors.Empty, Painted());
        // Red was loaded before, so it is painted with no frame in between, although the request
        // for none is still open.
        image.SetTexture("thing", "red");
        Assert.Equal(SKColors.Red, Painted());
        Step(10);

        // Paints the image on an empty canvas and reads a pixel near the middle. This tells what
        // the player would see, where Shown would also report a texture that is hidden.
        SKColor Painted()
        {
            using var pixels = new SKBitmap(8, 8);
            using var canvas = new SKCanvas(pixels);
            canvas.Clear();
            image.Paint(canvas, SKRect.Create(8, 8), 1);
            return pixels.GetPixel(4, 4);
        }
    }

    [Fact]
    public void A_restart_leaves_no_old_picture_behind()
    {
        var image = NewImage();
        image.SetTexture("thing", "red");
        Step(10);
        var old = image.Texture;
        // The new bundle has a green picture under the old name, so a picture kept from before the
        // restart would give itself away by its color.
        Bundle("thing", ("picture", "red", Picture(SKColors.Green)));
        Restart();
        Assert.False(old.Exists());
        // A new image is needed for the scene that the restart has built.
        image = NewImage();
        image.SetTexture("thing", "red");
        Step(10);
        Assert.Equal(SKColors.Green, Shown(image));
    }

    [Fact]
    public void Pooled_resources_live_on_for_some_seconds()
    {
        var pool = new ResPool();
        var texture = new Texture(SKImage.Create(new(4, 4)));
        pool.Init();
        pool.AddRes(1, texture, typeof(Texture));
        // Adding the same key again counts a second user, so the first return below leaves one,
        // and the texture stays however long that takes.
        pool.AddRes(1, texture, typeof(Texture));
        Assert.Null(pool.GetRes(2));
        pool.ReturnRes(1);
        base.Step(20 * 60);
        Assert.True(texture.Exists());
        pool.ReturnRes(1);
        // After the last return the texture lives on for more than 240 frames and is gone within
        // 600. Asking for it in between counts as a new user and stops the clock.
        base.Step(4 * 60);
        Assert.Same(texture, pool.GetRes(1)); // wanted again in time
        base.Step(20 * 60);
        pool.ReturnRes(1);
        base.Step(10 * 60);
        Assert.Equal((false, null), (texture.Exists(), pool.GetRes(1)));

        var thing = new Node("somebody's");
        pool.AddRes(2, thing, typeof(Node));
        pool.ReturnRes(2);
        base.Step(10 * 60);
        Assert.Equal((true, null), (thing.Exists(), pool.GetRes(2))); // the pool forgets it without destroying it
    }
}
