/*
 * Plays the torn photograph through its window, the client module and the test server. Most tests
 * open PictureView and drag pieces with Pull, then compare the module's picture data and the
 * account with what the move should have done. Pieces are numbered from 1 and places from 0, so
 * piece p lies right at place p - 1. Others cover a late reply, the envelopes and the bubble above
 * the stand, and a second class starts a new town to see the first pieces appear when the fog
 * lifts.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The torn photograph: pieces go where they are pulled, back when the server refuses,
/// and the last one brings the whole picture.</summary>
public sealed class PictureTests() : MenuTest("photo")
{
    const string STAND = "24600", PICTURE = "4600";

    /// <summary>
    /// Looked up anew at each use, so a check after a move sees the data as it is then.
    /// </summary>
    static RespCommon.PictureData Data => moduleUser.GetPictureData(PICTURE)!;

    PictureView Open()
    {
        PictureView.Show(PICTURE, STAND, showOnly: false);
        var window = Opened<PictureView>();
        Until(() => window.pile.Active, 10);
        Step(20);
        return window;
    }

    /// <param name="from">The place to pull from; -1 for the pile.</param>
    void Pull(PictureView window, int from, int to)
    {
        // The drag handlers are called directly, and in this order: the way is measured from
        // imageDrag after onBeginDrag has run. The world distance is divided by the parent's scale
        // and then by the scaling ratio to get the movement that onDrag takes. The steps at the
        // end leave time for the server's answer.
        var source = EventListener.Get(from < 0 ? window.imageTop.Node : window.items[from].Node);
        source.onBeginDrag!(source.Node);
        var way = window.items[to].Node.Position - window.imageDrag.Node.Position;
        var units = way / window.imageDrag.Node.Parent!.WorldScale;
        source.onDrag!(source.Node, new Vector2(units.X, units.Y) / CanvasScalerEx.scalingRatio);
        source.onEndDrag!(source.Node);
        Step(50);
    }

    [Fact]
    public void Pieces_are_placed_moved_swapped_and_kept_when_they_lie_right()
    {
        var window = Open();
        var pieces = Data.fragments;
        Assert.Equal(12, pieces.Length);
        // Piece 5 belongs at place 4, so first % 12 gives the place after the right one, and piece
        // 12 wraps round to place 0. The other place is right for neither of the two pieces and is
        // not the wrong one either.
        int first = pieces[0], second = pieces[1], wrong = first % 12,
            other = Enumerable.Range(0, 12).First(index => index != wrong && index != first - 1 && index != second - 1);
        Pull(window, -1, wrong);
        Assert.Equal((first, 11), (Data.process[wrong], Data.fragments.Length));
        Pull(window, -1, wrong); // the piece below goes back
        // The count stays at 11 because one piece leaves the pile while the other returns to it.
        Assert.Equal((second, 11), (Data.process[wrong], Data.fragments.Length));
        Assert.Contains(first, Data.fragments);
        // The wrong place for the first piece can be the right one for the second, as with pieces
        // 3 and 4. The second then lies fast already and cannot be moved, so the detour is left
        // out.
        if (wrong != second - 1)
        {
            Pull(window, wrong, other);
            Assert.Equal((0, second), (Data.process[wrong], Data.process[other]));
            Pull(window, other, second - 1);
        }
        Pull(window, second - 1, other); // it lies right and stays
        Assert.Equal(second, Data.process[second - 1]);
        // These requests go past the window, so the refusal comes from behind it: a piece that
        // already lies right, a piece number that does not exist, and place 12 when the last one
        // is 11.
        Assert.Null(Wait(moduleUser.PutFragment(PICTURE, second, other)));
        Assert.Null(Wait(moduleUser.PutFragment(PICTURE, 99, other)));
        Assert.Null(Wait(moduleUser.PutFragment(PICTURE, Data.fragments[0], 12)));
    }

    [Fact]
    public void The_last_piece_brings_the_picture_and_the_stand_rests()
    {
        var window = Open();
        // Both numbers are taken before the first pull, because the last piece pays the prize.
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), prize = Account.PrizeIn("4602", QMConfig.ITEM_SUPERMONEY);
        while (Data.fragments.Length > 0) Pull(window, -1, Data.fragments[0] - 1);
        Opened<ClaimRewardsView>();
        Assert.Equal((1, gems + prize, 1), (Account.Count("4602"), Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), Data.status));
        Until(() => MapManager.Instance.GetGameObjectData(24600)!.status == 0, 10);
        Step(300);
        window.GoBack();
        Until(() => !window.isShow, 5);
        PictureView.Show(PICTURE, "", showOnly: true); // from the bag
        Until(() => Opened<PictureView>().imagePic.Node.Active, 5);
        Assert.False(window.pile.Active);
    }

    [Fact]
    public void Whoever_leaves_before_the_answer_to_the_last_piece_sees_the_prizes_later()
    {
        CloseWindows();
        var window = Open();
        while (Data.fragments.Length > 1) Pull(window, -1, Data.fragments[0] - 1);
        // Set after the loop, so that the delay falls on the last piece and not on an earlier one.
        // The window is then hidden while the answer is still on its way.
        Server.Faults.Next("putFragmentIn", Fault.Late(2));
        Pull(window, -1, Data.fragments[0] - 1);
        window.Hide();
        Opened<ClaimRewardsView>();
        Until(() => MapManager.Instance.GetGameObjectData(24600)!.status == 0, 10);
    }

    [Fact]
    public void An_envelope_holds_a_piece_until_there_are_none_left()
    {
        Account.Give("4601", 3);
        Step(10);
        // All twelve pieces are there from the start, so the three envelopes are used up without
        // adding one.
        Assert.Equal((12, 0), (Data.fragments.Length, Account.Count("4601")));
    }

    [Fact]
    public void The_bubble_of_the_photograph_counts_also_while_nobody_sees_it()
    {
        var labels = GUIManager.Instance.HUDController!.Node;
        labels.SetActive(false); // as during a story
        int piece = Data.fragments[0];
        // Putting one piece in its right place takes the pile from 12 to 11, the number that the
        // label must show once it is visible again.
        Assert.NotNull(Wait(moduleUser.PutFragment(PICTURE, piece, piece - 1)));
        labels.SetActive(true);
        Assert.Equal("11", labels.Children.Single(static label => label.Name == "hud_picture_info").GetBelow<Text>()!.Value);
    }

    [Fact]
    public void Every_envelope_opens_at_a_tap_when_all_houses_stand()
    {
        var town = PlayerMap.Home(Account);
        // ToArray fixes the choice. A lazy query would run again for Change and test the status
        // after Finish has worked on it.
        var ruins = town.Objects.Where(static item => item is { resourceType: QMConfig.MAPITEM_TYPE_BUILD, status: > 0 }).ToArray();
        town.Finish(ruins);
        town.Change(ruins);
        Step(120);
        var envelopes = MapManager.Instance.GetGameObjectDict().Values.Where(static data => data.resource_id == 54600).ToArray();
        Assert.Equal(9, envelopes.Length);
        // Gathers the positions of envelopes that stay shut, so a failure shows every one of them.
        // The array above is needed because opening an envelope takes it out of the dictionary.
        Assert.Empty(envelopes.Where(envelope => !Opens(envelope)).Select(static envelope => envelope.logic_pos));

        bool Opens(BaseGameObjectData envelope)
        {
            Windows.HideLayouts([LayoutType.MainMenuView]);
            MapCameraController.instance.MoveToTarget(envelope, ZoomType.Stay);
            Step(60);
            // The place on the screen is asked for after the camera has moved and come to rest,
            // since it depends on the view.
            var at = Hand.PlaceOf(envelope.mBaseGameObject!);
            ClickAt(at, 60, holds: 3);
            return MapManager.Instance.GetGameObjectData(envelope.id) is null;
        }
    }
}

/// <summary>A new town, with most of it in the fog.</summary>
public sealed class HiddenPictureTests() : GameTest(sampleWorld: true)
{
    [Fact]
    public void The_first_pieces_of_the_photograph_are_shown_as_soon_as_the_fog_lifts()
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("new");
        LoadMap(1);
        var photo = MapManager.Instance.GetGameObjectData(24600)!;
        Assert.True(photo.IsInFog());
        foreach (var lamp in MapManager.Instance.GetGameObjectDict().Values
            .Where(static thing => thing.resource_id is >= 2010101 and <= 2010110).ToArray())
        {
            // Lamps are tried one after another until the photograph is free, so the test does not
            // depend on which of them uncovers it.
            FogManager.Instance.CheckUnlockFog(lamp, new());
            if (!photo.IsInFog()) break;
        }
        Assert.False(photo.IsInFog());
        Until(static () => moduleUser.GetPictureData("4600") is { fragments.Length: 3 }, 5);
    }
}
