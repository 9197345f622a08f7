/*
 * Holds the state of the finger and chapter animations in shared fields that callers set and read
 * directly, until ClearNeedFingerAni resets flags and ids and posts an event.
 */
namespace Town;

// What was pointed out to the player before the map changed.
public sealed partial class ModuleTask
{
    public TplGoLogic? tplGoLogic;
    public bool isNeedFingerAni, isNeedChapterAni;
    public int fingerAniItemId, fingerAniBuildingId, fingerAniBuildingItemId, fingerAniMapId;
    public Vector2i fingerAniPos;

    public void SetHasNeedFingerAni(bool isNeed) => isNeedFingerAni = isNeed;

    [ForScripts] public void SetHasNeedFingerAniByItemId(int itemId) => fingerAniItemId = itemId;

    public void SetHasNeedChapterAni(bool isNeed)
    {
        isNeedChapterAni = isNeed;
        // The finger flag is left alone here, so HasNeedFingerAni may still return true.
        if (!isNeed) fingerAniItemId = 0;
    }

    public bool HasNeedFingerAni() => isNeedFingerAni || isNeedChapterAni;

    public void ClearNeedFingerAni()
    {
        isNeedFingerAni = isNeedChapterAni = false;
        fingerAniItemId = fingerAniBuildingId = fingerAniBuildingItemId = fingerAniMapId = 0;
        // Posted last, so that handlers already find the flags and ids cleared.
        EventManager.Instance.PostEvent(EventConfig.CLEAR_FINGER_ANI);
    }
}
