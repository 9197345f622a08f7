/*
 * Shows the letters of thanks as up to five cards copied from perfab_letter, and trades them for
 * clovers. SetData builds the stack; a tap on a card runs PlayCheckAnimation, which rotates
 * obj_letter_list, while Collect leads through PlayReceiveAnimation and Receive back to SetData.
 * _index walks round _list across these calls, so that a card which is refilled gets the next
 * letter in turn. _isMoving holds off taps during a rotation, and _isReceive holds off taps,
 * Refresh and Collect until SetData clears it.
 */
namespace Town;

/// <summary>Letters of thanks in a stack. A tap puts the top one at the bottom; a button turns all of them into clovers.</summary>
public sealed class ThanksLetterView : ListeningComponent
{
    /// <summary>
    /// LOOK_MS and DRAW together last as long as SETTLE, 0.5 s + 0.5 s = 1 s. The other cards have
    /// therefore about arrived when PlayCheckAnimation lets go of _isMoving; if they took longer,
    /// the next tap would count from half-way positions and the stack would drift.
    /// </summary>
    const int CARDS = 5, ASIDE = 400, LOOK_MS = 500;
    const float SETTLE = 1, DRAW = 0.5f;

    static readonly Color Room = new(1, 0.4627451f, 0.16862746f), Full = new(0.18039216f, 0.45882353f, 0.007843138f);

    public Node parent, perfab_letter, btn_collection, btn_goto, obj_noletter, start_pos, end_pos;
    public Text lbl_clover_count;
    public float offset_y = -5;

    /// <summary>The last one lies on top.</summary>
    readonly List<Node> obj_letter_list = [];
    List<ThanksLetterUserData> _list = [];

    /// <summary>The letter that comes onto a card next.</summary>
    int _index;
    int _clover_count, _clover_max_count;
    bool _isReceive, _isMoving;

    static string Clover => Settings.FriendLotteryCostItemId;

    protected override void OnEnabled()
    {
        Listen(moduleFriend, ModuleFriend.EVENT_REFRESH_CLOVER, SetCloverCount);
        Listen(EventConfig.BAG_INFO_UPDATE, SetCloverCount);
        Listen(moduleFriend, ModuleFriend.EVENT_THANKS_LETTER_UPDATE, Refresh);
    }

    protected override void OnDisabled()
    {
        StopListening();
        // The next stack starts with the first letter again; SetData itself goes on from where
        // _index stands.
        _index = 0;
    }

    public void SetData()
    {
        // PlayReceiveAnimation shrinks parent to 0, so its tween must end and the scale return
        // before new cards can be seen.
        Tweens.Kill(parent);
        parent.LocalScale = Vector3.One;
        _isReceive = false;
        StopWaiting(); // the cards that move are replaced
        foreach (var old in obj_letter_list) old.Destroy();
        obj_letter_list.Clear();
        // SetCloverCount also renews _list, so it has to run before the counts below are read.
        SetCloverCount();
        obj_noletter.SetActive(_list.Count == 0);
        btn_collection.SetActive(_list.Count > 0);
        perfab_letter.SetActive(true);
        for (int i = 0; i < Math.Min(_list.Count, CARDS); i++)
        {
            var card = perfab_letter.Copy(parent);
            card.LocalPosition = new(0, offset_y * i, 0);
            // With 7 letters and _index 0 the cards get letters 0 to 4, and the last, at offset
            // -20, lies on top. With 3 letters there are 3 cards, each with a letter of its own,
            // since consecutive numbers modulo 3 differ.
            card.Get<ThanksLetterItem>()!.SetData(_list[_index++ % _list.Count], _list.Count);
            obj_letter_list.Add(card);
        }
        foreach (var card in obj_letter_list) card.OnTap(() => PlayCheckAnimation().Forget());
        perfab_letter.SetActive(false);
        btn_collection.OnTap(Collect);
        btn_goto.OnTap(static () =>
        {
            GUIManager.Instance.HideLayout(LayoutType.MailboxView);
            TaskDataManager.Instance.GotoBuilding(QMConfig.BUILDING_ID_LOTTERY_HOUSE, goto_in_fog: false, go_fog_first: false);
        });
    }

    public void SetCloverCount()
    {
        _list = moduleFriend.GetThanksLetterList();
        _clover_count = moduleItem.GetItemCount(Clover);
        _clover_max_count = Settings.FriendLotteryCostItemMax;
        lbl_clover_count.Value = $"{_clover_count}/{_clover_max_count}";
        lbl_clover_count.Get<Outline>()?.Color = _clover_count < _clover_max_count ? Room : Full;
    }

    /// <summary>Called when another letter has come. The cards of a full stack then show other letters.</summary>
    public void Refresh()
    {
        if (_isReceive) return;
        if (obj_letter_list.Count < CARDS)
        {
            SetData();
            return;
        }
        _list = moduleFriend.GetThanksLetterList();
        // From _index 5 with 8 letters the cards take 5, 6, 7, 0 and 1.
        foreach (var card in obj_letter_list) card.Get<ThanksLetterItem>()!.SetData(_list[_index++ % _list.Count], _list.Count);
    }

    /// <summary>Draws the top letter aside, lets the others rise, and puts it below them.</summary>
    public async Task PlayCheckAnimation()
    {
        if (_isMoving || _isReceive || obj_letter_list.Count < 2) return;
        using var moving = Meanwhile.On(on => _isMoving = on);
        var top = obj_letter_list[^1];
        foreach (var card in obj_letter_list.SkipLast(1)) card.LocalMove(card.LocalPosition + new Vector3(0, offset_y, 0), SETTLE);
        top.LocalMove(new(ASIDE, 0, 0), DRAW);
        await Here(Clock.Delay(LOOK_MS));
        // The switch happens while the card is 400 aside. Sibling order decides what is drawn on
        // top and the list decides which card comes next, so both must change together.
        top.SiblingIndex = 0;
        obj_letter_list.RemoveAt(obj_letter_list.Count - 1);
        obj_letter_list.Insert(0, top);
        if (_list.Count > CARDS)
        {
            top.Get<ThanksLetterItem>()!.SetData(_list[_index % _list.Count], _list.Count);
            _index = (_index + 1) % _list.Count;
        }
        await Here(top.LocalMove(Vector3.Zero, DRAW).Task);
    }

    void Collect()
    {
        if (_isReceive || _list.Count == 0) return;
        if (_clover_count >= _clover_max_count)
        {
            moduleView.ShowStaticTipsWithId("ui.clover.limit");
            return;
        }
        _isReceive = true;
        PlayReceiveAnimation(_list.Count);
    }

    public void PlayReceiveAnimation(int count)
    {
        obj_noletter.SetActive(true);
        btn_collection.SetActive(false);
        parent.Scale(0, DRAW).SetEase(Ease.OutSine);
        UIItemAnimationManager.Instance.PlayCloverAnim(start_pos.Position, end_pos.Position, moduleTpl.GetItemTpl(Clover)?.icon,
            count, () => Receive().Forget(), fromUI: true, prefix: "X");
    }

    /// <summary>Turns the letters into clovers. Those that the server refuses stay, as do those that have come meanwhile.</summary>
    async Task Receive()
    {
        if (moduleFriend.GetThanksLetterList().Count > 0) await moduleFriend.ReceiveThanksLetter(); // a quick hand may have tapped twice
        // The view may be gone after the wait. The reply isn't looked at: SetData draws what is
        // left and clears _isReceive, so a refused request brings the cards back.
        if (this.Exists()) SetData();
    }
}

/// <summary>A letter of thanks.</summary>
public sealed class ThanksLetterItem : Component
{
    public Image image_account_icon;
    public Text lbl_letter_desc, lbl_letter_sender, lbl_letter_count;

    /// <param name="count">How many letters there are in all.</param>
    public void SetData(ThanksLetterUserData data, int count)
    {
        image_account_icon.SetFace(data.icon);
        // Drawn by lot on each call, so the same letter may read differently when it returns to a
        // card.
        lbl_letter_desc.Value = UtilsFunc.I18n(OneOf(QMConfig.LETTER_DESC_LIST));
        lbl_letter_sender.Value = UtilsFunc.I18n(OneOf(QMConfig.LETTER_SENDER_LIST), data.name);
        lbl_letter_count.Value = UtilsFunc.I18n("ui.friend.letternumber", count);
    }

    static string OneOf(string[] texts) => texts[Luck.Dice().Next(texts.Length)];
}
