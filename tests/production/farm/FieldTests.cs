/*
 * Plays sowing, growing and reaping through the client's windows and compares what the fields show
 * with the account on the test server. The base constructor has already loaded a town whose fields
 * stand ripe, so a test usually calls Reap first to empty them, then draws what Seed returns over
 * them. Both helpers open their window by clicking a field and leave the stroke itself to Draw.
 * Step gives answers time to arrive, while Later lets the crops grow. The last test skips the
 * windows and drives the camera controller's planting and harvesting handlers directly, with
 * faults thrown in.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>From seed to harvest, in one stroke each.</summary>
public sealed class FieldTests : FarmTest
{
    /// <summary>
    /// The client takes these ids as numbers, the account as strings, hence the interpolation
    /// wherever the account is asked.
    /// </summary>
    const int WHEAT = 1101, CARROT = 1102, PUMPKIN = 1107;

    /// <summary>
    /// The window is opened from Fields[0], so that field must be empty, and a stroke with the
    /// returned seed has to begin there. First throws if the crop is not among the active seeds.
    /// </summary>
    CropsPlantDragDropItem Seed(int crop)
    {
        Fields[0].OnClick();
        return Opened<CropsPlantView>().crops_item.First(seed => seed.Home.Active && seed.crops_id == crop);
    }

    /// <summary>
    /// The first field must be ripe, since clicking it is what opens the sickle's window. The
    /// closing steps let the server's answer in, so callers can read the account straight away.
    /// </summary>
    void Reap(params BuildGameObject[] fields)
    {
        fields[0].OnClick();
        Draw(Opened<CropsHarvestView>().drag_drop_item, fields);
        Step(60);
    }

    /// <summary>
    /// Follows one full round: ripe wheat is cut, carrots are sown, paid for, grown and cut again.
    /// A field yields two of its crop, so two fields of wheat add four to the count.
    /// </summary>
    [Fact]
    public void One_stroke_reaps_all_that_is_ripe_and_one_sows_all_that_is_empty()
    {
        Assert.All(Fields, static field => Assert.Equal(4, CropOn(field)!.Age)); // somebody has sown before the player came
        int wheat = Account.Count($"{WHEAT}");
        Reap(Fields);
        Assert.Equal(wheat + 2 * Fields.Length, Account.Count($"{WHEAT}"));
        Assert.All(Fields, static field => Assert.False(field.IsWorking()));

        int gold = Account.Finance("money");
        Draw(Seed(CARROT), Fields);
        // Checked before the long Step below, so the client has to show the crop without waiting
        // for the whole exchange with the server.
        Assert.All(Fields, static field => Assert.Equal(CARROT, CropOn(field)!.crop_id)); // at once
        Step(60);
        Assert.Equal(gold - ItemConfig.GetRow(CARROT)!.seed_price * Fields.Length, Account.Finance("money"));
        // Single also fails if one stroke sowed the same field twice, which a look at the client's
        // crop alone would not reveal.
        Assert.All(Fields, field => Assert.Equal($"{CARROT}", Assert.Single(Account.ProductsOf("1", $"{field.GetID()}")).resourceId));
        Assert.All(Fields, static field => Assert.False(field.CanStore));
        Assert.Null(Window<CropsPlantView>());

        // Two waits, so that the carrots are seen half grown first: after 20 the model name ends
        // in 2, and after 30 more they can be cut.
        Later(20);
        Assert.All(Fields, static field => Assert.Equal("m_crop_pfb1102_2", CropOn(field)!.GetModelName()));
        Later(30);
        Reap(Fields);
        Assert.Equal(2 * Fields.Length, Account.Count($"{CARROT}"));
    }

    [Fact]
    public void Whoever_taps_one_seed_after_another_reads_about_the_last()
    {
        Reap(Fields);
        foreach (int crop in (int[])[WHEAT, CARROT])
        {
            Tap(Seed(crop).Node);
            Step(30);
            // Single is the real check: leaving aside messages that begin with a plus, the one
            // about wheat must be gone by the time the one about carrots is read.
            Assert.Contains(new BagItemData(crop).Name,
                GUIManager.Instance.HUDController!.FrontPanel.All<hud_tips_info>().Single(static said => !said.Said.StartsWith('+')).Said,
                StringComparison.Ordinal);
        }
    }

    [Fact]
    public void Nobody_is_asked_to_sow_what_is_already_sown()
    {
        Reap(Fields);
        var seed = Seed(WHEAT);
        // A tap on a seed puts up a message with the crop's name, as the test above relies on.
        // Once the stroke has sown the field, no such message may be left.
        Tap(seed.Node);
        Draw(seed, Fields[0]);
        string name = new BagItemData(WHEAT).Name;
        Assert.DoesNotContain(GUIManager.Instance.HUDController!.FrontPanel.All<hud_tips_info>(),
            said => said.Said.Contains(name, StringComparison.Ordinal));
    }

    [Fact]
    public void A_seed_works_only_after_the_field_for_which_it_was_offered()
    {
        Reap(Fields);
        // The seed was offered for Fields[0], and this stroke touches only Fields[1], so nothing
        // is sown. The next stroke passes Fields[0] first and then sows both.
        Draw(Seed(WHEAT), Fields[1]);
        Assert.Equal((false, false), (Fields[0].IsWorking(), Fields[1].IsWorking()));
        Draw(Seed(WHEAT), Fields[0], Fields[1]);
        Assert.Equal((true, true), (Fields[0].IsWorking(), Fields[1].IsWorking()));
    }

    [Fact]
    public void After_trouble_a_field_shows_what_the_server_holds()
    {
        Reap(Fields);
        // Only the server's record changes and nothing is pushed to the client, so the refusal has
        // to come from the server and the client has to take its crop back.
        Account.Record.level = 1;
        Draw(Seed(CARROT), Fields[0]);
        Step(60);
        Assert.False(Fields[0].IsWorking()); // refused

        Server.Faults.Next("seed", Fault.Deny(ErrorCodes.NOT_THERE));
        Draw(Seed(WHEAT), Fields[0]);
        Step(60);
        Assert.True(Fields[0].IsWorking()); // it is sown, only the answer was wrong
    }

    [Fact]
    public void Hurrying_leads_to_the_next_field()
    {
        Reap(Fields);
        Draw(Seed(PUMPKIN), Fields);
        Step(60);
        Fields[0].OnClick();
        Opened<CropsInfoView>();
        // With the season pass window put away, Escape and the later taps have the field's card to
        // act on.
        GUIManager.Instance.HideLayout(LayoutType.SeasonPassOpenView);
        Step(30);
        Input.FeedEscape();
        Step(30);
        // It closes what hangs there, and doesn't ask whether to leave the game.
        Assert.Equal((false, null), (Window<CropsInfoView>() is { isShow: true }, Window<ConfirmView>()));
        Fields[0].OnClick();
        var view = Opened<CropsInfoView>();
        int clocks = Account.Count("1501");
        Tap(view.btn_speedup_item);
        Step(30);
        // One tap spends five clocks and ripens the first field. The card stays open for the next
        // field, and the second tap, which leaves nothing to hurry, closes it.
        Assert.Equal((0, clocks - 5), (CropOn(Fields[0])!.GetRemainTime(), Account.Count("1501")));
        Assert.True(view.isShow);
        Tap(view.btn_speedup_item);
        Step(30);
        Assert.False(view.isShow);
        Reap(Fields);
        Assert.Equal(2 * Fields.Length, Account.Count($"{PUMPKIN}"));
    }

    [Fact]
    public void A_second_tap_after_hurrying_leaves_the_next_field_in_view()
    {
        Reap(Fields);
        Draw(Seed(PUMPKIN), Fields);
        Step(60);
        Fields[0].OnClick();
        var view = Opened<CropsInfoView>();
        GUIManager.Instance.HideLayout(LayoutType.SeasonPassOpenView);
        Step(60);
        // The place is measured once, after the card has come to rest, because both clicks must
        // land on the same spot whatever the card shows in between.
        var at = Hand.PlaceOf(view.btn_speedup_item)!.Value;
        // The second click comes 20 steps after the first and must not count. If it did, it would
        // hurry the next field as well and the card would close, as in the test above.
        foreach (int wait in (int[])[20, 60]) ClickAt(at, wait);
        Assert.Equal((0, true), (CropOn(Fields[0])!.GetRemainTime(), view.isShow));
    }

    /// <summary>Near the upper edge of the screen, the card of a field lies over it.</summary>
    [Fact]
    public void The_second_of_two_slow_clicks_on_a_growing_field_pays_nothing()
    {
        Reap(Fields);
        Draw(Seed(PUMPKIN), Fields);
        // Gems are given so that a payment is possible; otherwise an unchanged balance would prove
        // nothing.
        Account.Give(QMConfig.ITEM_SUPERMONEY, 100);
        GUIManager.Instance.HideLayout(LayoutType.SeasonPassOpenView);
        Step(60);
        Fields[0].OnClick();
        var view = Opened<CropsInfoView>();
        Step(60);
        // The button can only be located while the card is open. The card is then hidden, the spot
        // recorded as the last tap, and the card opened again under it.
        var price = Hand.PlaceOf(view.btn_speedup_gem)!.Value;
        view.Hide();
        Step(60);
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);
        QuickTaps.Remember(price); // as if the field had been clicked there
        Fields[0].OnClick();
        Step(33);
        ClickAt(price, 60);
        Assert.Equal((gems, true), (Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), view.isShow));
        // The same click counts once more time has passed, which shows that the first was held
        // back and the button does work.
        ClickAt(price, 30);
        Assert.InRange(Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), 0, gems - 1);
    }

    [Fact]
    public void In_the_corner_of_the_screen_too_the_sickle_hangs_over_its_field()
    {
        const float NEAR = 0.9f;
        var eye = MapCameraController.instance;
        var field = Fields[0];
        var place = field.GetCenterWorldPos();
        // The camera goes left of and below the field, scaled by its distance and the screen's
        // shape, which pushes the field towards a corner.
        eye.SetCameraXYPosition(place.X - NEAR * eye.ZDistance * Screen.Width / Screen.Height, place.Y - NEAR * eye.ZDistance);
        field.OnClick();
        var sickle = Opened<CropsHarvestView>().spr_bg;
        Step(60);
        var above = sickle.LocalPosition - field.GetPlantHarvestNodePosition();
        Assert.Equal(0, above.X, 1f);
        // The sickle must hang clear of the field yet close to it: with a height of 200 its offset
        // may be anything from 100 to 200.
        Assert.InRange(above.Y, sickle.Rect.Height / 2, sickle.Rect.Height);
    }

    [Fact]
    public void The_next_seed_is_shown_behind_a_lock()
    {
        Reap(Fields);
        // Unlike a bare change of the record, this push tells the client of the new level, which
        // decides which seeds it shows and locks.
        Account.Push(new RespAccountUpdate { level = 1 });
        Step(5);
        Fields[0].OnClick();
        var seeds = Opened<CropsPlantView>().crops_item.Where(static seed => seed.Home.Active).ToArray();
        Assert.Equal([(WHEAT, false), (CARROT, true)], seeds.Select(static seed => (seed.crops_id, seed.spr_lock_icon.ActiveSelf)));
        Draw(seeds[1], Fields);
        // Watches for a while instead of looking once, since a field sown by mistake might show it
        // only some frames later.
        Never(static () => Fields[0].IsWorking(), 0.5f);
    }

    [Fact]
    public void Whoever_holds_a_seed_reads_what_it_costs_or_when_it_comes()
    {
        Reap(Fields);
        Account.Push(new RespAccountUpdate { level = 1 });
        Step(5);
        Fields[0].OnClick();
        var seeds = Opened<CropsPlantView>().crops_item.Where(static seed => seed.Home.Active).ToArray();
        GUIManager.Instance.HideLayout(LayoutType.SeasonPassOpenView);
        Step(60);
        // A short click on the locked seed leaves one message on the panel. The loop then demands
        // that it be gone while a seed is held.
        ClickAt(Hand.PlaceOf(seeds[1].Node)!.Value, 20);
        var messages = GUIManager.Instance.HUDController!.FrontPanel;
        Assert.Single(messages.All<hud_tips_info>());
        foreach (var seed in seeds)
        {
            var at = Hand.PlaceOf(seed.Node)!.Value;
            Input.Feed(TouchPhase.Began, at);
            Step(60);
            var note = Opened<CropsTipsInfoView>();
            Assert.Equal(seed == seeds[1], note.lbl_unlock.Node.Active);
            var (min, max) = note.Node.Rect.Area;
            // Corners are brought into the note's own space, so the check that the name stays
            // within its height doesn't depend on where the note hangs.
            Assert.All(note.lbl_name.Node.Rect.WorldCorners, corner => Assert.InRange(note.Node.ToLocal(corner).Y, min.Y, max.Y));
            Assert.Empty(messages.All<hud_tips_info>());
            Input.Feed(TouchPhase.Ended, at);
            Step(30);
            Assert.False(Window<CropsTipsInfoView>() is { isShow: true });
        }
    }

    [Fact]
    public void After_any_strokes_every_field_shows_what_the_server_holds()
    {
        // The fixed seed makes the run repeatable, as long as the order and number of calls to
        // dice stay the same.
        var dice = new Random(3);
        Account.ChangeFinance("money", 5000);
        PutUp($"{FIELD}");
        PutUp($"{FIELD}");
        var map = MapCameraController.instance;
        for (int stroke = 0; stroke < 300; stroke++)
        {
            // About one stroke in ten meets a denial, and a quarter of the others a delay, so some
            // 22 in a hundred are answered late.
            if (dice.Next(10) == 0)
                Server.Faults.Next(dice.Next(2) == 0 ? "seed" : "harvestProduction", Fault.Deny(ErrorCodes.NOT_THERE));
            else if (dice.Next(4) == 0) Server.Faults.Next("", Fault.Late(dice.Next(2) == 0 ? 0.1 : 1));
            // Fields builds a new array at each call, so shuffling it in place disturbs nobody.
            var fields = Dice(Fields);
            map.current_plant_map_obj_id = fields[0].GetID();
            map.current_plant_id = dice.Next(3) == 0 ? CARROT : WHEAT;
            foreach (var field in fields)
            {
                // The camera is centred on the field before its screen position is taken, because
                // the handlers get a point on the screen and must find the field there. The height
                // is kept.
                map.main_camera.Node.Position = field.GetCenterWorldPos() with { Z = map.main_camera.Node.Position.Z };
                var place = Camera.Main!.ToScreen(field.GetCenterWorldPos());
                if (stroke % 2 == 0) map.OnPlantingMove(place);
                else map.OnHarvestingMove(place).Forget();
                // At most three steps pass between fields, so new requests go out while earlier
                // ones are still unanswered.
                Step(dice.Next(4));
            }
            // Ends the stroke by hand, since no drag item is there to do it.
            map.is_planting = map.is_harvesting = false;
            map.current_plant_map_obj_id = map.current_plant_id = 0;
            if (dice.Next(3) == 0) Later(dice.Next(40));
        }
        // Late answers must have come in before the two sides are compared.
        Step(240);
        // Guards against a run in which hardly anything was harvested and the comparison below
        // would pass for nothing.
        Assert.True(Account.Count($"{WHEAT}") > 100);
        foreach (var field in Fields)
        {
            var truth = Account.ProductsOf("1", $"{field.GetID()}").SingleOrDefault();
            // An empty field gives an empty id and 0 on both sides, so a crop known to one side
            // only fails here, as does a different end time.
            Assert.Equal((truth?.resourceId ?? "", truth?.endTime ?? 0),
                (CropOn(field) is { } crop ? $"{crop.crop_id}" : "", CropOn(field)?.end_time ?? 0));
        }

        PlantBuildGameObject[] Dice(PlantBuildGameObject[] all)
        {
            dice.Shuffle(all);
            return all;
        }
    }
}
