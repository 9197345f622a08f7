namespace Town;

// New goods hop out of the house into the queue; finished ones fly to the bag.
public partial class ItemComposeView
{
    const int SINKS_MS = 400;
    const float HOP = 0.4f, HOP_HEIGHT = 120, GROW = 0.6f, AWAY = 0.5f, SMALL_GOOD = 0.6f, LIVELY = 0.8f;

    FlightSlots _made, _done;

    /// <summary>The curve along which goods travel on the wheel. It stands where the house is, so new goods come from there.</summary>
    CurveTransformHelper Wheel => field ??= Node.GetBelow<CurveTransformHelper>()!;

    void CreateFlights() => (_made, _done) = (new(effect_icon, panel_effect), new(effect_icon, panel_effect));

    void StopFlights()
    {
        _made.LandAll();
        _done.LandAll();
    }

    public static void s_ShowEffect()
    {
        if (moduleView.GetLayout(LayoutType.ItemComposeView) is ItemComposeView view) view.ShowEffect().Forget();
    }

    /// <summary>Lets a new good hop into the first free place of the queue, before the server has answered.</summary>
    async Task ShowEffect()
    {
        int slot = Queue.Count + Orders.Count(), last = Places - 1;
        while (slot < last && _made.IsBusy(slot)) slot++;
        slot = Math.Min(slot, last);
        var image = _made.Take(slot);
        int product = cur_select_item;
        queue_items[slot].Pulse(LIVELY); // the good takes a while to arrive, so its place reacts at once
        await Here(Delay(SINKS_MS));
        if (!_made.IsOn(slot, image)) return;
        Show(image, product, Wheel.Node.Position);
        image.Node.LocalScale = new(SMALL_GOOD);
        image.Node.DOMoveParabolaEx(new(queue_item_icons[slot].Node.Position.X, queue_item_icons[slot].Node.Position.Y),
            HOP_HEIGHT * panel_effect.WorldScale.Y, HOP);
        image.Node.Scale(1, GROW).OnComplete(() =>
        {
            _made.Land(slot);
            ShowQueueSoon();
            if (isChangeCompose) EventUpdate([]);
        });
    }

    /// <summary>Lets a finished good fly to the bag, once for each that is collected.</summary>
    public void ShowDoneEffect(int product, int building)
    {
        if (!ComposeDataManager.Instance.MayHarvest(building)) return;
        int slot = Math.Clamp(Queue.Count - 1, 0, Making.MOST_PLACES - 1);
        FlyHome(_done.Take(slot), product, queue_item_icons[0].Node.Position, AWAY, () => _done.Land(slot));
    }
}
