namespace Town;

/// <summary>Screenshots: lets a window take a picture of itself, without the buttons for that and with a flash.</summary>
/// <param name="flash">White, over everything.</param>
public sealed class Snapshot(Node flash, params Node[] buttons)
{
    const float TIME = 1;

    /// <param name="thanks">Key of what is said when the picture is in the album.</param>
    public void Save(string thanks)
    {
        ShowButtons(false);
        moduleSDK.ScreenShot(answer =>
        {
            Flash();
            if (answer == "ok") moduleView.ShowStaticTipsWithId(thanks, HUDController.NEWS);
        }, isForMap: false, isCurrentPosition: false, null);
    }

    public void Share()
    {
        ShowButtons(false);
        moduleSDK.ScreenShotAndShareToFacebook(Flash, isForMap: false, isCurrentPosition: false);
    }

    void Flash()
    {
        if (!flash.Exists()) return;
        ShowButtons(true);
        flash.SetActive(true);
        SoundManager.Instance.PlayEffect("take_picture");
        var light = flash.GetOrAdd<AlphaGroup>();
        light.Alpha = 1;
        light.Fade(0, TIME).OnEnd(Rest);
    }

    /// <summary>Ends the flash at once.</summary>
    public void Rest()
    {
        if (flash.Get<AlphaGroup>() is { } light) Tweens.Kill(light);
        flash.SetActive(false);
    }

    void ShowButtons(bool isShown)
    {
        foreach (var button in buttons)
            if (button.Exists()) button.SetActive(isShown);
    }
}
