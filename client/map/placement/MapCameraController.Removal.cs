using System.Collections;

namespace Town;

// Taking the edited object off the map: into the bag, for gold, or for good.
public partial class MapCameraController
{
    /// <summary>Whether something is flying into the bag. What is edited next then shows its grid at once.</summary>
    public bool isPackUp;

    /// <summary>Stores the edited building. The next of its kind is picked up when it has arrived in the bag.</summary>
    public async Task RequestPackUpBuilding()
    {
        if (CurEditingObj is not { } stored) return;
        // It is gone when the answer comes.
        int id = stored.GetID();
        int building = stored.GetConfigID();
        var cell = stored.GetLogicPosition();
        var from = stored.GetUIPosition(adjust: false, is_base: true, adjust_pixel: 300, is_arrow: false);
        if (await moduleMap.BuildPackup(id))
        {
            // Not as a routine of the camera, as its next move would end it.
            if (InputStatus == MapInputStatus.Editing && CurEditingObj is null)
                CoroutineManager.instance?.StartRoutine(RequestPackUpBuildingAnim(building, from, cell));
        }
        else if (CurEditingObj == stored && InputStatus == MapInputStatus.Editing)
            csConsoleLayout.Instance?.SetData(stored, is_create: false, is_prize: false);
    }

    public IEnumerator RequestPackUpBuildingAnim(int id, Vector3 from, Vector2i logic_pos)
    {
        isPackUp = true;
        for (double end = Clock.Time + 2; (GUIManager.Instance.IsHaveOpenAnimteLayout() || !HasMenu()) && Clock.Time < end;)
            yield return null;
        if (HasMenu())
            UIItemAnimationManager.Instance.PlayClaimItemAnim(new BagItemData(id), from, () => CheckOtherPackUpBuilding(id, logic_pos));
        else CheckOtherPackUpBuilding(id, logic_pos);

        // The menu is only just coming back.
        static bool HasMenu() => GUIManager.Instance.GetLayoutData(GUIManager.Instance.MainMenuType)?.LayoutIntance.Exists() == true;
    }

    /// <summary>Picks up the nearest other one of the same kind that is seen and can be stored, or ends.</summary>
    public void CheckOtherPackUpBuilding(int resource_id, Vector2i logic_pos)
    {
        if (InputStatus != MapInputStatus.Editing || CurEditingObj is not null) return; // the player has gone on meanwhile
        var next = Map.GetGameObjectDict().Values
            .Where(data => data is { can_edit: true, mBaseGameObject: BuildGameObject { CanStore: true } } && data.resource_id == resource_id
                && data.logic_pos != logic_pos && !data.IsInFog())
            .MinBy(data => (data.logic_pos - logic_pos).sqrMagnitude);
        if (next is null || GUIManager.Instance.IsMapCovered) // the player has opened the bag, for example
        {
            EndPlacing();
            return;
        }
        isCreate = true;
        CurEditingObj = next.mBaseGameObject;
        MoveToTarget(next, ZoomType.Stay);
        csConsoleLayout.Instance?.SetData(next.mBaseGameObject, is_create: false, is_prize: false);
    }

    public Task RequestSellBuilding() => Remove(static id => moduleMap.BuildSell(id));

    public Task RequestDeleteSharedChest() => Remove(static id => moduleHomeEvent.DeleteSharedChestManual($"{id}"));

    /// <summary>Removes the edited object. Its last move is never sent, as what is gone can't be moved any more.</summary>
    async Task Remove(Func<int, Task<bool>> ask)
    {
        var removed = CurEditingObj;
        if (removed is not null && await ask(removed.GetID()))
        {
            Map.DeleteMapGameObject(removed.GetID(), now: true);
            if (cur_editing_obj == removed) cur_editing_obj = null;
        }
        if (CurEditingObj is { } next && next != removed) return; // the player has gone on meanwhile
        InputStatus = MapInputStatus.Normal;
        AnimalDataManager.Instance.SetAIStop(false);
    }
}
