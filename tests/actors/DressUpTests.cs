/*
 * Plays through the wardrobe by tapping the nodes of DressUpView and compares what it shows with
 * what moduleDressUp knows. The constructor enters "costumes", waits for the GUI and opens the
 * window, which the test then uses in one unbroken sequence: each step builds on the costume that
 * the last one left in the middle.
 */
namespace Town.Tests;

/// <summary>The wardrobe's window, used by tapping its nodes.</summary>
public sealed class DressUpTests : GameTest
{
    readonly DressUpView _view;

    public DressUpTests() : base(sampleWorld: true)
    {
        Start();
        Enter("costumes");
        Until(() => GUIManager.Instance.IsInit);
        DressUpView.Show("");
        _view = Opened<DressUpView>();
    }

    void Touch(Node node)
    {
        Tap(node);
        Step(30); // until the curtains have opened
    }

    [Fact]
    public void What_rests_in_the_middle_can_be_put_on()
    {
        Assert.Equal(UtilsFunc.I18n("costume.name.5401"), _view.lbl_name.Value);
        Assert.True(_view.lbl_status.ActiveSelf);
        moduleDressUp.SetCostumeNewSign("5406", isNew: 1);
        Touch(_view.toggle_male.obj);
        Assert.Equal(UtilsFunc.I18n("costume.name.5401"), _view.lbl_name.Value); // the curtains are still opening
        Touch(_view.toggle_male.obj);
        Assert.Equal(1, moduleDressUp.GetCostumeNewSign("5406")); // still new, as it doesn't hang in the middle
        Touch(_view.scroll.GetItemByIndex(1)!);
        // Coming to rest in the middle takes the sign of the new away; merely hanging in the list
        // didn't.
        Assert.Equal((UtilsFunc.I18n("costume.name.5406"), 0), (_view.lbl_name.Value, moduleDressUp.GetCostumeNewSign("5406")));
        Assert.True(_view.scroll.GetItemByIndex(1)!.Get<DressUpItem>()!.IsCenter);
        Assert.True(_view.btn_save.ActiveSelf);
        Touch(_view.btn_save);
        // Once saved, the costume is the one being worn, so the button gives way to the status.
        Assert.Equal((false, true), (_view.btn_save.ActiveSelf, _view.lbl_status.ActiveSelf));
        Assert.Equal("builder-snow", moduleDressUp.GetResNameByNPCId("25005"));
        Touch(_view.scroll.GetItemByIndex(2)!);
        // The third costume is locked, so there is nothing to save.
        Assert.Equal((false, true), (_view.btn_save.ActiveSelf, _view.obj_lock.ActiveSelf));
    }
}
