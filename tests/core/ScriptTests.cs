/*
 * Checks the bridge between Lua scripts and the client. In a script, patch swaps a client method
 * for a Lua function and returns a function that calls what was there before, while new and static
 * reach classes. A typical test runs a script in the lazily made environment, calls the patched
 * method from C# and compares the result. Patches change the methods for the whole process, so
 * they have to be taken back when a test ends. A patch that fails doesn't break its caller: the
 * client's own result comes back and the error is reported, which ExpectError then looks for.
 */
using System.Collections;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;

namespace Town.Tests;

/// <summary>Scripts that replace methods of the client, and everything they must not do.</summary>
public sealed class ScriptTests : ClientTest
{
    LuaEnv? _lua;

    /// <summary>
    /// The loader answers require by module name. 'broken' gets source with a syntax error; another
    /// name gets an empty array, which require reports as a missing module. The environment is made
    /// at first use, so a test that builds its own never creates this one.
    /// </summary>
    LuaEnv Lua => _lua ??= new(name => name == "broken" ? "local x = = 1"u8.ToArray() : []);

    public override void Dispose()
    {
        // One test has already disposed the environment itself and others have ended it through
        // RestoreHotfix, so ending it again must do no harm.
        _lua?.Dispose();
        StartUp.RestoreHotfix();
        base.Dispose();
    }

    [Fact]
    public void A_patch_changes_a_text_and_is_gone_after_restore()
    {
        // The variable old is declared before it is assigned because the Lua function refers to
        // it. With "local old = patch(...)" the function would see a global old, which is nil.
        Lua.DoString("""
            local old
            old = patch('Town.UtilsFunc', 'GetNumText', function(count) return 'about ' .. old(count) end)
            """);
        Assert.Equal("about 1.5K", UtilsFunc.GetNumText(1500));
        // restore takes the patches back but leaves the environment running, so the next script
        // can patch the same method again. Disposing the environment, further down, must take them
        // back as well.
        Lua.DoString("restore()");
        Assert.Equal("1.5K", UtilsFunc.GetNumText(1500));
        Lua.DoString("patch('Town.UtilsFunc', 'GetNumText', function(count) return 'many' end)");
        Assert.Equal("many", UtilsFunc.GetNumText(1500));
        Lua.Dispose();
        Assert.Equal("1.5K", UtilsFunc.GetNumText(1500));
    }

    [Fact]
    public async Task Every_kind_of_method_can_be_replaced_and_called_through()
    {
        // Accessors are patched under their compiled names, get_ and set_. The originals are
        // looked up in the table at call time, when patch has long returned and filled it.
        Lua.DoString("""
            local old = {}
            local function replace(class, method, f) old[method] = patch(class, method, f) end

            replace('Town.Timer', 'get_id', function(self) return old.get_id(self) + 100 end)
            replace('Town.Timer', 'set_interval', function(self, value) old.set_interval(self, value * 2) end)
            replace('Town.Timer', 'Begin', function(self) self.elapsedTime = 7 return false end)              -- private method and field
            """);
        var timer = new Timer { id = 1, interval = 3 };
        // The getter adds 100 to the stored 1, and the setter doubles 3 before it stores it.
        Assert.Equal((101, 6f), (timer.id, timer.interval));
        Assert.False(timer.Tick(0));

        // Each patch covers another shape of result. after runs its function once the task from
        // the original Load has ended, and its result stands in for that task. OnGameInit returns
        // a plain false where the client awaits a task. AsEnum returns a function that is called
        // once for each step, and nil ends the iteration. The constructor patch calls the original
        // constructor first, then sets a private field.
        Lua.DoString("""
            local load, add, remove
            load = patch('Town.ModuleLanguage', 'Load', function(self, progress) return after(load(self, progress), function() self.type = 10 end) end)
            patch('Town.ModuleBase', 'OnGameInit', function(self) return false end)                           -- a value for a task
            patch('Town.AsyncExtensions', 'AsEnum', function(task)                                            -- an iterator
              local i = 0
              return function() i = i + 1 if i <= 3 then return 'step ' .. i end end
            end)
            add = patch('Town.ModuleUser', '.ctor', function(self) add(self) self._destroyed = true end)      -- a constructor
            patch('Town.QMConvert', 'ConvertRewardStrToConfigItemId', function(kind, id) return { kind } end)
            """);
        var loading = moduleLang.Load(null);
        Until(() => loading.IsCompleted);
        // The number 10 that the script stored has become this enum value, and it was set after
        // the original Load had finished.
        Assert.Equal(LanguageEnum.zh, moduleLang.type);
        Assert.False(await new ModuleUser().OnGameInit());
        Assert.True((bool)new ModuleUser().GetFieldEx("_destroyed")!);
        var steps = new List<object?>();
        // The counter runs to 3 and the fourth call returns nil, so MoveNext gives false after
        // three steps.
        for (IEnumerator each = Task.CompletedTask.AsEnum(); each.MoveNext();) steps.Add(each.Current);
        Assert.Equal(["step 1", "step 2", "step 3"], steps);
    }

    /// <summary>
    /// Overrides a patched method and calls on to it. The patch belongs to ModuleBase, so it runs
    /// only when this override reaches base.OnDestroy.
    /// </summary>
    sealed class Noisy : ModuleBase
    {
        public override void OnDestroy()
        {
            ClearUserCache();
            base.OnDestroy();
        }
    }

    [Fact]
    public void Overridden_and_generic_methods_and_out_arguments_are_called_through()
    {
        // A signature after the name picks one overload, and a generic class is named with its
        // backtick and number. An out parameter isn't passed to the Lua function: it comes back as
        // a second result, and the patch has to return it in the same place. select('#', ...)
        // counts nil arguments too, so ReadJson must deliver all five even when there is no
        // existing value.
        Lua.DoString("""
            local destroy, read, start, row
            row = patch('Town.ModuleTemplate', 'Row', function(...) return row(...) end)
            destroy = patch('Town.ModuleBase', 'OnDestroy', function(self) destroy(self) print 'destroyed' end)
            read = patch('Town.TextConverter`1', 'ReadJson', function(self, ...) return select('#', ...) == 5 and read(self, ...) end)
            start = patch('Town.BehaviourExtension', 'StartCoroutine(Component,IEnumerator,Routine&)', function(owner, routine)
              local runs, handle = start(owner, routine)
              return not runs, handle
            end)
            """);
        var printed = new List<string>();
        Log.Written += Listen;
        new Noisy().OnDestroy();
        Log.Written -= Listen;
        // Exactly one line: if destroy(self) chose the method by the object's class, it would land
        // in Noisy.OnDestroy again and never come to an end.
        Assert.Equal(["destroyed"], printed);

        Assert.Equal(3, Json.Read<AudioParam>("'door*3'")!.times);
        Assert.Equal("choose", new ModuleTemplate().Row<TplSound>("choose")!.id);

        var node = new Node("runner");
        // The delay never ends, so the original returns true with a running handle. The patch
        // turns the true into false and passes the handle on.
        Assert.False(node.Add<SoundSource>().StartCoroutine(Task.Delay(-1).AsEnum(), out var handle));
        Assert.False(handle!.IsOver);

        void Listen(string text, string stack, LogKind kind) => printed.Add(text);
    }

    [Fact]
    public void A_script_calls_back_for_the_method_that_it_replaces()
    {
        // Arguments arrive by position, with those that C# fills in by default, so funcOK is the
        // fourth although the call names it. The delegate can be called like a Lua function.
        Lua.DoString("patch('Town.ConfirmView', 'Show', function(title, tips, tex, ok) ok() end)");
        bool isSure = false;
        ConfirmView.Show("", "", funcOK: () => isSure = true);
        Assert.True(isSure);
    }

    [Fact]
    public void Bytes_and_optional_numbers_pass_through_a_script()
    {
        // These bytes don't survive a detour through text: 200 must not be followed by 13 in
        // UTF-8, and 255 never occurs there.
        byte[] film = [0, 200, 13, 255];
        Content.File("film", film).File("note", "plain").File("copy", "");
        // The patch takes three ways by file name: 'film' hands the original's bytes back
        // untouched, 'copy' returns bytes that the script has read itself, and 'note' returns a
        // string joined from the content and its length.
        Lua.DoString("""
            local film = new('Town.ModuleUpdate'):ReadZipFile('film', 'films.zip'):ToArray()
            local read, bind
            read = patch('Town.ModuleUpdate', 'ReadAllBytes', function(self, name)
              local bytes = read(self, name)
              return name == 'note' and tostring(bytes) .. #bytes or name == 'copy' and film or bytes
            end)
            bind = patch('Town.ModuleView', 'Bind', function(...) return bind(...) end)
            """);
        Assert.Equal(film, new ModuleUpdate().ReadAllBytes("film"));
        Assert.Equal(film, new ModuleUpdate().ReadAllBytes("copy"));
        // "plain" has five bytes, so the script appends 5, and its string arrives as a byte array.
        Assert.Equal("plain5"u8, new ModuleUpdate().ReadAllBytes("note"));
        new ModuleView().BindCommonTips(new Node("icon"), "", "");
    }

    [Fact]
    public void A_script_may_wait_for_another_thread_that_needs_scripts_too()
    {
        Lua.DoString("""
            local check, write
            check = patch('Town.UtilsFunc', 'Assert', function(...) return check(...) end)
            write = patch('Town.UtilsFunc', 'GetNumText', function(...) return write(...) end)
            """);
        bool hasAnswered = false;
        Log.Written += Listen;
        // The original Assert logs its message while the patch around it is still running in Lua.
        // Listen is therefore called in the middle of a script and holds it up until the other
        // thread has its answer.
        UtilsFunc.Assert(false, "wrong");
        Log.Written -= Listen;
        ExpectError("wrong");
        Assert.True(hasAnswered);

        void Listen(string text, string stack, LogKind kind)
        {
            var answer = Task.Run(static () => UtilsFunc.GetNumText(1500));
            // The other thread needs Lua for the patched GetNumText. If the waiting script kept
            // Lua to itself, neither could go on; the limit of ten seconds turns that into a
            // failed test instead of a hang.
            hasAnswered = SpinWait.SpinUntil(() => answer.IsCompleted, 10_000);
        }
    }

    [Fact]
    public void Scripts_use_the_client()
    {
        var heard = new List<object?>();
        EventManager.Instance.RegisterEvent("from lua", all => heard.Add(all[0]));
        // The listener is registered, removed and registered again. The same Lua function has to
        // count as the same listener each time, or the removal would miss it and 5 would be heard
        // twice. Setting cell.x must change the struct that the script holds, not a copy, as its
        // text (6, 4) shows.
        Lua.DoString("""
            local bus = static('Town.EventManager').Instance
            local function answer(all) bus:PostEvent('from lua', all) end
            bus:RegisterEvent('to lua', answer)
            bus:UnRegisterEvent('to lua', answer)
            bus:RegisterEvent('to lua', answer)
            assert(bus == static('Town.EventManager').Instance)
            local cell = new('Town.Vector2i', 3, 4)
            cell.x = 6
            assert(new('System.Numerics.Vector3', 1, 2, 3).Y == 2)
            local made = new('Town.AudioParam', cell:ToString(), 1, 60)
            assert(made.name == '(6, 4)' and made.volume == 60)
            """);
        // The script forwards the whole argument list, which has to become the argument list of
        // the second event. Wrapped once more, the first element would be a list instead of 5.
        EventManager.Instance.PostEvent("to lua", 5);
        Assert.Equal([5], heard); // a whole number, as the client's own listeners expect it
    }

    [Fact]
    public void A_script_changes_settings_wherever_they_are_read()
    {
        // Keys that the table lacks fall through to the original. The local named new hides the
        // global function new in this script.
        Lua.DoString("""
            local old, new = nil, { ['account.MaxFriendNum'] = 70, ['garden.FairyConfig'] = { 3, 12 } }
            old = patch('Town.ModuleTemplate', 'GetConfigValue', function(self, key) return new[key] or old(self, key) end)
            """);
        // Lua counts from 1 and C# from 0, so the 12 in second place is read at index 1.
        Assert.Equal((70, 12, 6), (Settings.MaxFriendNum, Settings.FairyConfig[1], ModuleDailyTask.DAILY_TASK_COUNT));
    }

    [Fact]
    public void Scripts_read_content_and_keep_what_they_load()
    {
        Content.File("note.txt", "plain");
        // Bytes compare equal to a Lua string with the same content. What static returns also
        // serves as the type argument of AddRes, and the pool must give back the very node that
        // was put in.
        Lua.DoString("""
            assert(new('Town.ModuleUpdate'):ReadZipFile('note.txt', 'notes.zip'):ToArray() == 'plain')
            local pool, node = new('Town.ResPool'), new('Town.Engine.Node', 'kept', nil)
            pool:AddRes(1, node, static('Town.Engine.Node'))
            assert(pool:GetRes(1) == node)
            """);
    }

    [Fact]
    public void Scripts_find_extensions_of_rows_and_replies_like_their_own_members()
    {
        Content.Table("ItemTemplate", "{'7': {id:'7', name:'Egg'}}")
            .Table("OrderBoardTemplate", "{'1': {id:'1', castItemId:['7'], castItemNum:[3]}}");
        // Extensions are called with a colon on the object and patched under the class that they
        // extend, not under the one that declares them. A plus sign separates a nested class from
        // its outer class.
        Lua.DoString("""
            local order = static('Town.ZOZire').moduleTpl:GetOrderBoardTpl('1')
            assert(order:GetItemDesc() == 'Eggx3')
            local recipe = new('Town.TplCompose')
            recipe.outputType, recipe.outputId = 2, {'1'}
            assert(recipe.type == 3)
            local background = new('Town.RespDreamStarPlate+Background')
            background.isNew = true
            assert(background.isNew)

            local describe
            describe = patch('Town.TplOrderBoard', 'GetItemDesc', function(self) return describe(self) .. ' for ' .. self.id end)
            patch('Town.TplCompose', 'get_type', function(self) return 2 end)
            patch('Town.RespCommon+MapItemInfo', 'FromBaseGameObjectData', function(data, map) return nil end)
            assert(static('Town.RespCommon+MapItemInfo').FromBaseGameObjectData(nil, '5') == nil)
            """);
        // The original makes "Eggx3" from the item's name and the number 3; the patch appends the
        // order's id.
        Assert.Equal("Eggx3 for 1", moduleTpl.GetOrderBoardTpl("1")!.GetItemDesc());
        Assert.Equal((TplCompose.Type)2, new TplCompose().type);
    }

    [Fact]
    public void Scripts_read_pass_and_set_lists()
    {
        TplItem? row = null;
        EventManager.Instance.RegisterEvent("from lua", all => row = (TplItem?)all[0]);
        // Lua tables become lists, dictionaries or argument arrays, whichever the target needs. A
        // client list is indexed from 1 and gives nil past its end, which is what stops ipairs.
        // Dictionaries are read through get_Item. At also takes its values loose, without a table
        // around them, and two structs with equal values compare as equal.
        Lua.DoString("""
            local row = new('Town.TplItem')
            row.icon = {'items', 'egg'}
            assert(#row.icon == 2 and row.icon[1] == 'items' and row.icon[3] == nil)
            for i, part in ipairs(row.icon) do row.icon[i] = part .. i end
            static('Town.EventManager').Instance:PostEvent('from lua', {row})
            assert(static('Town.UtilsFunc').I18n('{0} of {1}', {5, 'six'}) == '5 of six')
            local order = new('Town.TplOrderBoard')
            order.castItemNum = {4, 5}
            assert(order.castItemNum[2] == 5)

            local drop = new('Town.RespCommonItemDrop')
            drop.outOfCost = {egg = true}
            assert(drop.outOfCost:get_Item('egg') and drop.outOfCost.Count == 1)
            assert(static('Town.Json').Parse('{"eggs": [3, 4]}'):get_Item('eggs')[2]:ToString() == '4')
            assert(static('Town.Seasons').At(nil, 'May', 'June')[2] == 'June')
            assert(new('Town.Vector2i', 1, 2) == new('Town.Vector2i', 1, 2))
            """);
        // The writes in the loop went into the row's own list: each part got its position
        // appended, as in "egg" and 2.
        Assert.Equal(["items1", "egg2"], row!.icon);
    }

    [Fact]
    public void Optional_parameters_can_be_left_out_and_types_choose_among_methods_of_one_name()
    {
        // A parameter that is left out gets its C# default, so has_mask is true. From is chosen by
        // the class of its argument. A signature may spell out full type names with their type
        // arguments, or short ones as for SetIcons. There the string '1001' must arrive as a
        // number, since Lua never holds '1001' and 1001 to be equal.
        Lua.DoString("""
            local has_mask
            patch('Town.ClaimRewardsView', 'Show', function(items, show_mask) has_mask = show_mask end)
            static('Town.ClaimRewardsView').Show({})
            assert(has_mask == true)
            assert(static('Town.UtilsFunc').I18n('nothing') == 'nothing')
            static('Town.StoryMask').Take(nil)

            local shown = static('Town.RespCommon+GuildUserShow')
            local friend, stranger = new('Town.FriendData'), new('Town.RespCommon+OtherAccount')
            friend.name, stranger.name = 'Ada', 'Bob'
            assert(shown.From(friend).name == 'Ada' and shown.From(stranger).name == 'Bob')

            local arrows, points = 'PlayPurpleGuideArrow(System.Collections.Generic.List`1[System.Numerics.Vector3])', nil
            patch('Town.UIItemAnimationManager', arrows, function(self, places) points = places end)
            new('Town.UIItemAnimationManager'):PlayPurpleGuideArrow({new('System.Numerics.Vector3', 1, 2, 3)})
            assert(points[1].Y == 2)

            local icons
            patch('Town.ItemCostDragDropSurface', 'SetIcons(IReadOnlyList`1,Vector3)', function(self, ids) icons = ids end)
            new('Town.ItemCostDragDropSurface'):SetIcons({'1001'}, new('System.Numerics.Vector3'))
            assert(icons[1] == 1001)

            local label = new('Town.Engine.Node', 'label'):Add(static('Town.Engine.Text'))
            assert(static('Town.GameObjectExtension').GetOrAddComponent(label, static('Town.Engine.Text')) == label)
            """);
    }

    [Fact]
    public void An_inherited_method_is_replaced_for_one_class_only()
    {
        // TplItem and TplAdFunction each get their own patch for GetParam, and neither may run for
        // objects of the other class.
        Lua.DoString("""
            local read
            read = patch('Town.TplItem', 'GetParam', function(self, name) return 'my ' .. read(self, name) end)
            patch('Town.TplAdFunction', 'GetParam', function(self, name) error('not for adverts') end)
            patch('Town.RespGetBuildingPartUnlockReward', 'AsPlayerDropOut', function(self) return nil end)
            """);
        // The first call meets the error, falls back to the client's method and loses the patch;
        // the second runs without it.
        for (int i = 0; i < 2; i++) Assert.Equal("5", new TplAdFunction { paraname1 = "size", para1 = "5" }.GetParam("size"));
        ExpectError("not for adverts");
        // The failed patch on the other class hasn't touched this one.
        Assert.Equal("my 5", new TplItem { paraname1 = "size", para1 = "5" }.GetParam("size"));
        Assert.Null(new RespGetBuildingPartUnlockReward().AsPlayerDropOut());
        Assert.NotNull(new RespGetCommonReward { rewards = new() }.AsPlayerDropOut());
    }

    [Fact]
    public void A_second_script_builds_on_the_first_and_leaves_it_in_place_when_it_fails()
    {
        // Both rounds of the loop share the variable first, so patching again must neither add
        // 'about' twice nor make first call itself. Each call of add has an old of its own, so
        // those two patches stack. Where count isn't above least, the function joins a string with
        // nil, which is an error.
        Lua.DoString("""
            local first
            for _ = 1, 2 do first = patch('Town.UtilsFunc', 'GetNumText', function(count) return 'about ' .. first(count) end) end
            local function add(word, least)
              local old
              old = patch('Town.UtilsFunc', 'GetNumText', function(count) return old(count) .. (count > least and word or nil) end)
            end
            add(' good', 0)
            add(' eggs', 1)
            """);
        Assert.Equal("about 1.5K good eggs", UtilsFunc.GetNumText(1500));
        // 1 isn't greater than 1, so the patch for ' eggs' fails. The caller gets the client's own
        // "1", not the text that the lower patches had already made of it.
        Assert.Equal("1", UtilsFunc.GetNumText(1));
        ExpectError("attempt to concatenate");
        // Only the patch that failed is gone; the two below it still work.
        Assert.Equal("about 1.5K good", UtilsFunc.GetNumText(1500));
    }

    [Fact]
    public void A_script_neither_repeats_a_method_nor_swallows_what_it_throws()
    {
        int posted = 0;
        EventManager.Instance.RegisterEvent("once", _ => posted++);
        // The first patch fails after the original has run, and the second drops the original's
        // result.
        Lua.DoString("""
            local post, parse
            post = patch('Town.EventManager', 'PostEvent', function(...) post(...) error('too late') end)
            parse = patch('Town.Json', 'Parse', function(...) parse(...) end)
            """);
        EventManager.Instance.PostEvent("once");
        // The original has already run inside the patch, so the fallback must not run it again, or
        // listeners would hear the event twice.
        Assert.Equal(1, posted);
        ExpectError("too late");
        // The patch returns nothing, so the caller gets the result of the call that the script
        // made.
        Assert.NotNull(Json.Parse("{}"));
        // An exception from the original crosses the script and reaches the caller with its own
        // type, not as a LuaException.
        Assert.Throws<Newtonsoft.Json.JsonReaderException>(static () => Json.Parse("{"));

        int asked = 0;
        Lua.DoString("local open open = patch('Town.Fog', 'Open', function(...) return open(...) end)");
        // The callback throws inside the original, below the patch. A count of 1 shows that Open
        // wasn't tried a second time after that.
        Assert.Throws<TimeoutException>(() => Fog.Open(new byte[1], 1, 1, new(0, 0), _ => throw new TimeoutException($"{++asked}"), out _));
        Assert.Equal(1, asked);
    }

    [Fact]
    public void A_listener_that_fails_stops_nobody_else()
    {
        Lua.DoString("static('Town.EventManager').Instance:RegisterEvent('news', function(all)\n return all.nothing end)", "listener");
        bool isHeard = false;
        EventManager.Instance.RegisterEvent("news", _ => isHeard = true);
        EventManager.Instance.PostEvent("news");
        Assert.True(isHeard);
        ExpectError("listener:2:");
    }

    /// <summary>
    /// Each row pairs a script with a part of the message that it must raise. The name nothing is
    /// an undefined global and so nil. A name shared by several methods gets an answer that lists
    /// the signatures to choose from. The chain of or in the row with 'all shut' is nil only if all
    /// of those globals are missing, and only then does assert raise its text. load returns nil and
    /// a message, which assert turns into the error.
    /// </summary>
    [Theory]
    [InlineData("require 'nobody'", "there is no module 'nobody'")]
    [InlineData("require 'broken'", "broken.lua:1:")]
    [InlineData("patch('Town.UtilsFunc', 'GetNumText', nothing)", "test:1: argument 3 isn't a function")]
    [InlineData("local function f()\n static('Town.UtilsFunc').GetNumText('many') end\n f()", "test:2:")]
    [InlineData("patch('Town.UtilsFunc', 'Nothing', print)", "no method 'Nothing'")]
    [InlineData("patch('Town.Utils+Random', 'Rand', print)", "choose one: Rand(UInt32,UInt32)")]
    [InlineData("patch('Town.MapManager', 'UpdateMapFromServerData(IReadOnlyList`1)', print)", "or UpdateMapFromServerData(System.")]
    [InlineData("patch('Town.FileManager', 'WriteAllBytes', print)", "no class 'Town.FileManager'")]
    [InlineData("new('System.Diagnostics.Process')", "no class 'System.Diagnostics.Process'")]
    [InlineData("static('Town.FileManager')", "no class")]
    [InlineData("static('Town.StartUp').luaenv:Dispose()", "closed to scripts")]
    [InlineData("static('Town.Tour'):Start('/etc/passwd', nil)", "not called")]
    [InlineData("static('Town.Engine.Browser'):Open('http://town.example')", "not called")]
    [InlineData("static('Town.Engine.Browser').Opener('http://town.example')", "not called")]
    [InlineData("new('Town.ModuleUpdate'):ReadAllText('note.txt')", "not called")]
    [InlineData("new('Town.ModuleUpdate'):ReadZipFile('../server.db', '')", "isn't a content file")]
    [InlineData("local t = new('Town.Timer'):GetType().Assembly", "closed to scripts")]
    [InlineData("""
        local known
        patch('Town.AssetBundleManager', 'add_overrideBaseDownloadingURL', function(ask) known = ask end)
        static('Town.AssetBundleManager').add_overrideBaseDownloadingURL(print)
        known.CreateDelegate(known:GetType(), new('Town.ModuleUpdate'), 'ReadAllText'):Invoke('../server.db')
        """, "not called")]
    [InlineData("assert(os or io or package or debug or dofile, 'all shut')", "all shut")]
    [InlineData("assert(load(string.dump(function() end)))", "attempt to load a binary chunk")]
    [InlineData("local t = {} t[1], t[2] = t, t print(t)", "a table contains itself")]
    public void What_goes_wrong_or_too_far_says_so(string script, string problem)
    {
        // One row reaches for this property, so it must hold an environment; with null the script
        // would fail for another reason.
        StartUp.luaenv = Lua;
        Assert.Contains(problem, Assert.Throws<LuaException>(() => Lua.DoString(script, "test")).Message);
    }

    [Fact]
    public void A_script_may_end_its_own_world()
    {
        // RestoreHotfix ends the environment that StartUp holds, so it has to be the one in which
        // the script runs. The call under way still delivers its text, and the next one meets the
        // original method.
        StartUp.luaenv = Lua;
        Lua.DoString(
            "patch('Town.UtilsFunc', 'GetNumText', function(count) static('Town.StartUp').RestoreHotfix() return 'last words' end)");
        Assert.Equal("last words", UtilsFunc.GetNumText(1500));
        Assert.Equal("1.5K", UtilsFunc.GetNumText(1500));
    }

    [Fact]
    public void A_script_that_fails_after_the_end_of_its_world_leaves_nothing_behind()
    {
        End();
        GC.Collect();
        GC.WaitForPendingFinalizers(); // Lua would call back from there, which ends the game
        ExpectError("too late");
        Assert.Equal("1.5K", UtilsFunc.GetNumText(1500));

        // Kept apart and never inlined, so that no local of the test still refers to the
        // environment when the garbage collector runs.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static void End()
        {
            // The property Lua isn't used here, because its field would keep the environment
            // alive.
            StartUp.luaenv = new(static _ => []);
            // After its world has ended, the script can no longer patch. If it could, the assert
            // would fail with another message and 'too late' would never be reported.
            StartUp.luaenv.DoString("""
                patch('Town.UtilsFunc', 'GetNumText', function(count)
                  static('Town.StartUp').RestoreHotfix()
                  assert(not pcall(patch, 'Town.UtilsFunc', 'GetNumText', print))
                  error('too late')
                end)
                """);
            Assert.Equal("1.5K", UtilsFunc.GetNumText(1500));
        }
    }

    /// <summary>
    /// The first row raises an error by indexing a field of a number that isn't there. The second
    /// returns a table where the method needs a string.
    /// </summary>
    [Theory]
    [InlineData("count.nothing.at_all", "fix:1:")]
    [InlineData("{count}", "isn't a list")]
    public void A_patch_that_fails_or_returns_something_else_gives_the_method_back(string result, string problem)
    {
        Lua.DoString($"patch('Town.UtilsFunc', 'GetNumText', function(count) return {result} end)", "fix");
        Assert.Equal("1.5K", UtilsFunc.GetNumText(1500));
        // The second call runs without the patch, so it gives the same text.
        Assert.Equal("1.5K", UtilsFunc.GetNumText(1500));
        ExpectError(problem);
    }

    [Fact]
    public void A_patch_that_gives_an_out_argument_the_wrong_kind_of_value_gives_the_method_back()
    {
        // The string 'started' can't become a Routine, so neither result of the script is used.
        // The original starts the routine and fills in the handle.
        Lua.DoString(
            "patch('Town.BehaviourExtension', 'StartCoroutine(Component,IEnumerator,Routine&)', function() return true, 'started' end)");
        Assert.True(new Node("runner").Add<SoundSource>().StartCoroutine(Task.Delay(-1).AsEnum(), out var handle));
        Assert.False(handle!.IsOver);
        ExpectError("Routine");
    }

    [Fact]
    public void The_main_script_runs_at_each_start_and_an_update_needs_the_publishers_name()
    {
        using var publisher = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        byte[] update = "require 'fixes.numbers'"u8.ToArray();
        // The dot in 'fixes.numbers' stands for a folder, so main.lua from the update loads this
        // script from the content.
        Content.File("Lua/publisher.pem", publisher.ExportSubjectPublicKeyInfoPem())
            .File("Lua/fixes/numbers.lua", "patch('Town.UtilsFunc', 'GetNumText', function(count) return 'updated' end)");
        // The list holds name, path, digest and length of the script. The signature covers the
        // list and the list covers the file, so a change to either one shows.
        string folder = Folders.Home + "/Update/", main = folder + "Lua/main.lua",
            list = $"main.lua Lua/main.lua {FileItem.Digest(update)} {update.Length}";
        Directory.CreateDirectory(Path.GetDirectoryName(main)!);
        File.WriteAllBytes(main, update);
        File.WriteAllText(folder + FileItem.LIST_FILE, list);

        // The list is there but has no signature yet, so the script must not run.
        Start();
        AssertRefused();
        // WriteAllText writes UTF-8 without a byte order mark, so these are exactly the bytes in
        // the list file.
        File.WriteAllBytes(folder + FileItem.SIGNATURE_FILE,
            publisher.SignData(System.Text.Encoding.UTF8.GetBytes(list), HashAlgorithmName.SHA256, DSASignatureFormat.Rfc3279DerSequence));
        Restart();
        Assert.Equal("updated", UtilsFunc.GetNumText(1500));

        // One more space leaves the signature of the list valid, but the file no longer has the
        // digest and length that the list states.
        File.AppendAllText(main, " ");
        Restart();
        AssertRefused();

        // Without a main script the client starts as usual and has nothing to refuse.
        File.Delete(main);
        Restart();
        Assert.Equal("1.5K", UtilsFunc.GetNumText(1500));

        void AssertRefused()
        {
            Assert.Equal("1.5K", UtilsFunc.GetNumText(1500));
            ExpectError("in a signed list");
        }
    }
}
