/*
 * Takes the picture once it is in focus and plays what follows. Photograph checks the state and
 * asks moduleCameraPicture; on success TakePhotos flashes, enlarges the icon and waits, then
 * PlayPictrueRewardAnim flies it to targetpos and hides the view. Skip shortens that wait through
 * _seen. LayPictureBack undoes the moves, so it has to run before the view shows another picture.
 */
namespace Town;

// Taking the picture: a flash, a long look, and it is put away.
public sealed partial class CameraPictureView
{
    const float GROWS = 0.5f, SHOWN = 1.4f, SMALL = 0.2f;
    const int FLASH_MS = 300, LOOK_MS = 3000, TAPS_TO_SKIP = 2;

    int _clickTimes;

    /// <summary>Ends when the player has seen enough of the picture.</summary>
    TaskCompletionSource _seen = new();

    void LayPictureBack()
    {
        // Tweens go first, as a running one would overwrite the position and scale set below.
        Tweens.Kill(icon.Node);
        icon.Node.SetParent(parent, keepPlace: false);
        icon.Node.LocalPosition = Vector3.Zero;
        icon.Node.LocalScale = Vector3.One;
        icon.Node.SetAsFirst();
        anim.SetActive(false);
        Tweens.Kill(print);
        print.Node.SetActive(false);
    }

    async Task Photograph()
    {
        if (IsTaken || _pictureShowing) return;
        if (!IsInFocus)
        {
            Tip("ui.camera.notfocus");
            return;
        }
        using var showing = Meanwhile.On(on => _pictureShowing = on);
        if (await Here(moduleCameraPicture.TakePictureAsync(_cameraId))) await TakePhotos();
    }

    async Task TakePhotos()
    {
        // A source that was completed by an earlier skip would end the wait below at once.
        _seen = new();
        anim.SetActive(true);
        var light = anim.GetOrAdd<AlphaGroup>();
        light.Alpha = 1;
        light.Fade(0, GROWS).OnEnd(() => anim.SetActive(false));
        SoundManager.Instance.PlayEffect("take_picture");
        await Here(Delay(FLASH_MS));
        print.Node.SetActive(true);
        print.Node.Grow();
        print.Alpha = 0;
        print.Fade(1, GROWS);
        icon.Node.SetParent(targetParent);
        icon.Node.LocalMove(Vector3.Zero, GROWS);
        icon.Node.Scale(SHOWN, GROWS).SetEase(Ease.OutBack);
        // Without a skip this lasts 500 + 3000 = 3500 ms.
        await Here(Task.WhenAny(_seen.Task, Delay((int)(GROWS * 1000) + LOOK_MS)));
        await PlayPictrueRewardAnim();
    }

    /// <summary>Puts the picture away early, at the second tap.</summary>
    void Skip()
    {
        // Taps count only while the taken picture is showing; a third one no longer equals
        // TAPS_TO_SKIP and does nothing.
        if (IsTaken && _pictureShowing && ++_clickTimes == TAPS_TO_SKIP) _seen.TrySetResult();
    }

    public async Task PlayPictrueRewardAnim()
    {
        print.Fade(0, GROWS / 2);
        icon.Node.Scale(SMALL, GROWS);
        await Here(icon.Node.Move(targetpos.Position, GROWS).Task);
        icon.Node.SetActive(false);
        Hide();
        if (!moduleView.isReconnect) StoryDataManager.Instance.CheckFinishCameraPictureStory(_tpl.id);
    }
}
