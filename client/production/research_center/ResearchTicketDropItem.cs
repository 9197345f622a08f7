/*
 * Lets the player start a ticket by dragging it onto a row of places. SetData hands the running
 * tickets to the places in order and remembers the next free one. While a ticket is held, OnEnter
 * previews it there and OnExit takes the preview back; OnDrop then starts it, offers to buy it or
 * refuses it. The places don't change when the request is sent but when SetData is called again
 * with the new list.
 */
namespace Town;

/// <summary>The places for tickets in effect. One that is held over them shows itself in the next free place.</summary>
public sealed class ResearchTicketDropItem : Component, IEnter, IExit, IDrop
{
    public ResearchCenterItem[] researchCenterItems;

    /// <summary>How many run now, and where the next one goes.</summary>
    int _length, _index;

    public void SetData()
    {
        var running = moduleResearchCenter.GetResearchList();
        _length = running.Count;
        // Kept within the array even when all places are taken: with 3 places, 1 running ticket
        // gives 1, and 3 running give 2 instead of 3. HasRoom keeps that last value from being
        // used.
        _index = Math.Min(_length, researchCenterItems.Length - 1);
        Node.OnTap(() => ShowTip(HasRoom ? "ui.researchcenter.drag" : "ui.researchcenter.full"));
        for (int i = 0; i < researchCenterItems.Length; i++) researchCenterItems[i].SetData(running.ElementAtOrDefault(i), i, _length);
    }

    bool HasRoom => _length < researchCenterItems.Length;

    /// <summary>
    /// Gives null for a drag that only moves the list, so such a drag causes no preview and no
    /// drop.
    /// </summary>
    static ResearchTicketDragDropItem? Held(PointerEvent it) =>
        moduleResearchCenter.horizontalBegin ? it.Dragged?.Get<ResearchTicketDragDropItem>() : null;

    public void OnEnter(PointerEvent it)
    {
        if (HasRoom && Held(it) is { } ticket) researchCenterItems[_index].Preview(ticket.itemId);
    }

    public void OnExit(PointerEvent it)
    {
        if (HasRoom && Held(it) is not null) researchCenterItems[_index].Wait();
    }

    public void OnDrop(PointerEvent it)
    {
        if (Held(it) is not { itemId: var id }) return;
        if (!HasRoom)
        {
            ShowTip("ui.researchcenter.full");
            return;
        }
        // Takes the preview back before anything is decided, as the ticket may be refused, or its
        // purchase called off, and the place must not go on promising it.
        researchCenterItems[_index].Wait();
        if (moduleTpl.GetResearchCenterTpl(id) is not { } row) return;
        // The order matters: a ticket that already runs is refused first, so that it is neither
        // used up nor offered. Only then does one from the bag go before a purchase.
        if (moduleResearchCenter.GetResearchList().Exists(ticket => ticket.tplId == id)) ShowTip("ui.researchcenter.same");
        else if (moduleItem.CountInMainBag(id) > 0) moduleResearchCenter.StartRsearch(id, useGem: false, autoBuy: false).Forget();
        else
            ResearchCenterHelpView.Show(id,
                row.costIds.Zip(row.costNums).All(static cost => moduleItem.CountInMainBag(cost.First) >= cost.Second));
    }

    static void ShowTip(string key) => moduleView.ShowStaticTipsWithId(key);
}

/// <summary>A place for a ticket in effect.</summary>
public sealed class ResearchCenterItem : Component
{
    const int MANY = 2;

    static readonly Color Promised = Color.White with { A = 0.5f };

    /// <summary>Show the ticket that is in effect here, or that there is room for one.</summary>
    public Node obj_info, obj_wait;
    public Node btn_close, obj_time;
    public Picture image_voucher;
    public Text lbl_voucher_name, lbl_voucher_desc, lbl_voucher_time;

    string _tplId = "";

    /// <param name="length">How many tickets are in effect.</param>
    public void SetData(ResearchCenterData? data, int index, int length)
    {
        // Only the first free place invites a ticket. With 2 running in 4 places, place 2 does so
        // and place 3 stays blank; with all taken, none does.
        obj_wait.SetActive(index == length);
        obj_info.SetActive(data is not null);
        // An empty id stops LateUpdate from asking for the time of a ticket that is gone.
        _tplId = data?.tplId ?? "";
        if (data is null) return;
        Describe(data.tplId, Color.White);
        // Preview hides the time and Wait doesn't bring it back, so a place that gets a real
        // ticket has to show it again.
        obj_time.SetActive(true);
        lbl_voucher_time.Node.SetActive(true);
        ShowTime();
        // Tickets can be removed only from the third on: with 2 in effect no place has the button,
        // with 3 each occupied one has.
        btn_close.SetActive(length > MANY);
        btn_close.OnTap(() => ResearchCentercDeleteView.Show(data.tplId));
    }

    /// <summary>Shows which ticket would take effect here if the player let go now.</summary>
    public void Preview(string itemId)
    {
        Describe(itemId, Promised);
        obj_info.SetActive(true);
        obj_wait.SetActive(false);
        obj_time.SetActive(false);
        lbl_voucher_time.Node.SetActive(false);
        btn_close.SetActive(false);
    }

    public void Wait()
    {
        obj_info.SetActive(false);
        obj_wait.SetActive(true);
    }

    void Describe(string itemId, Color color)
    {
        if (moduleTpl.GetResearchCenterTpl(itemId) is not { } row) return;
        image_voucher.SetTexture(row.icon);
        lbl_voucher_name.Value = UtilsFunc.I18n(row.nameId);
        lbl_voucher_desc.Value = UtilsFunc.I18n(row.profile);
        image_voucher.Color = color;
        // The texts keep their own colours and take over only the alpha, while the picture takes
        // the whole colour. A real ticket thus also undoes the half transparency of a preview.
        foreach (var words in (ReadOnlySpan<Text>)[lbl_voucher_name, lbl_voucher_desc]) words.Color = words.Color with { A = color.A };
    }

    protected override void LateUpdate()
    {
        if (_tplId != "") ShowTime();
    }

    void ShowTime() => lbl_voucher_time.Value = moduleResearchCenter.GetTicketRemainTime(_tplId);
}
