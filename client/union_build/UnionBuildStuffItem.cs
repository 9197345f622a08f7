/*
 * Lets the player give a good to the building, by holding it or by dragging its icon. Holding
 * starts AutoPut, which calls DoUnionBuild on the drag item at intervals; dropping the icon leads
 * to the same method. It checks the stock and the building's status, starts the flight and the
 * sound, and then sends one piece to the server. SetData has to come first, because without its
 * info object nothing is given.
 */
using System.Collections;

namespace Town;

/// <summary>A good that can be built in. It is dragged up, or held to give one after the other; a tap says where to get more.</summary>
public sealed class UnionBuildStuffItem : Component
{
    const float EACH = 2, BREATH = 0.6f;
    static readonly Color colorRed = new(1, 135 / 255f, 54 / 255f), colorGreen = new(17 / 255f, 238 / 255f, 0);

    public Text txtCount;
    public Node imageArrow, imageTips;
    public UnionBuildDragDropItem dragItem;

    string _buildId = "", _itemId = "";
    int _count;
    Routine? _routine;
    /// <summary>
    /// Set when holding has tried to give a piece and cleared by the next press, not by the
    /// release. A click that ends a long hold therefore opens no tip.
    /// </summary>
    bool _hasGiven;

    /// <summary>How many of the good the player has.</summary>
    public int Count => _count;

    protected override void OnCreated()
    {
        var touches = EventListener.Get(imageTips);
        touches.onPress = (_, isPressed) => OnPress(isPressed);
        touches.onClick = _ => OnTapped();
    }

    public void SetData(string buildId, string itemId, int count, [ForScripts] int index, IUnionBuildAnimInfo info)
    {
        _buildId = buildId;
        _itemId = itemId;
        _count = count;
        dragItem.SetData(buildId, itemId, info);
        txtCount.Value = $"{count}";
        txtCount.Color = count < 1 ? colorRed : colorGreen;
    }

    void OnPress(bool isPressed)
    {
        // Runs for press and release alike, so a release ends the giving and a new press never
        // leaves two routines running.
        StopPutting();
        if (isPressed) _hasGiven = false;
        if (!isPressed || _count < 1 || moduleUnionBuild.GetUnionBuildStatus(_buildId) != ModuleUnionBuild.Status.Running) return;
        imageArrow.SetActive(true);
        imageArrow.LocalScale = Vector3.One;
        imageArrow.Scale(0.8f, BREATH).SetEase(Ease.InOutSine).SetLoops(-1, LoopKind.BackAndForth);
        _routine = StartRoutine(AutoPut());
    }

    void StopPutting()
    {
        Tweens.Kill(imageArrow);
        imageArrow.SetActive(false);
        _routine?.Stop();
        _routine = null;
    }

    void OnTapped()
    {
        if (!_hasGiven)
            ItemTipsWithGoView.Show(_itemId, imageTips.Position,
                onGo: static () => GUIManager.Instance.HideLayout(LayoutType.UnionBuildView));
    }

    public IEnumerator AutoPut()
    {
        while (_count > 0)
        {
            // The wait comes before the first piece, so a tap shorter than 2 seconds gives
            // nothing.
            yield return Wait.Seconds(EACH);
            // A drag that began meanwhile gives its own piece on dropping, so the routine ends
            // here.
            if (dragItem.IsDragged) yield break;
            // SetData may have lowered the count during the wait; the loop condition then ends the
            // routine.
            if (_count < 1) continue;
            _hasGiven = true;
            // Not awaited, so the next wait starts at once. If the server is still busy with this
            // piece by then, DoUnionBuild turns the next one down.
            dragItem.DoUnionBuild().Forget();
        }
    }

    /// <summary>Lets sparks fly to the bar when everything is given at once.</summary>
    public void PlayEffect(int count, Vector3 endPos, Action onEnd) =>
        dragItem.flyItem.FlyEffect(dragItem.Node.Position, endPos, count, onekey: true, onEnd);

    public void Clear()
    {
        StopPutting();
        dragItem.Clear();
    }
}

/// <summary>The icon of a good. When it is let go over the building, one piece is built in.</summary>
public sealed class UnionBuildDragDropItem : DragOntoItem
{
    public Picture imageIcon;
    public UnionBuildDragDropFlyItem flyItem;

    /// <summary>The area over which the icon has to be let go.</summary>
    [NonSerialized] public Node? dropRoot;

    string _buildId = "", _itemId = "";
    IUnionBuildAnimInfo? _info;

    public void SetData(string buildId, string itemId, IUnionBuildAnimInfo info)
    {
        _buildId = buildId;
        _itemId = itemId;
        _info = info;
        imageIcon.SetTexture(moduleTpl.GetItemTpl(itemId)?.icon);
        flyItem.SetData(itemId);
    }

    protected override Node? Target => dropRoot;

    /// <summary>
    /// Asks the stock itself, not the count shown beside the icon.
    /// </summary>
    protected override bool CanBegin => !IsHeldBack && moduleItem.GetItemCount(_itemId) > 0;

    protected override void OnDropped(Vector3 from)
    {
        if (!IsHeldBack) DoUnionBuild(from).Forget();
    }

    public Task<bool> DoUnionBuild() => DoUnionBuild(Node.Position);

    /// <summary>Gives one piece, which flies before the server has answered.</summary>
    async Task<bool> DoUnionBuild(Vector3 from)
    {
        // Ends without a message while an earlier gift is under way; an empty stock or a building
        // that isn't running is explained to the player.
        if (_info is not { } info || moduleUnionBuild.IsGiving(_buildId)) return false;
        if (moduleItem.GetItemCount(_itemId) < 1) return Refuse("ui.notinstorage.title");
        if (moduleUnionBuild.GetUnionBuildStatus(_buildId) != ModuleUnionBuild.Status.Running) return Refuse("ui.unionbuild.ended");
        // The index moves on by three for each stage: stage 1 gives 0 and stage 3 gives 6. If
        // there is no node for it, the place where the icon was let go is used.
        flyItem.Node.Position = info.GetAnimPos((moduleUnionBuild.GetUnionBuildStage(_buildId) - 1) * 3)?.Position ?? from;
        // The bar glows when the icon lands, which doesn't wait for the server's answer.
        flyItem.FlyIcon(from, info.GetFlyTarget(), () => info.PlayProgEffect(1));
        info.PlayUnionBuildPutAnim(false);
        SoundManager.Instance.PlayEffect("general_confirm");
        return await moduleUnionBuild.UpgradeUnionBuild(_buildId, [new() { itemId = _itemId, count = 1 }]);
    }

    /// <summary>
    /// Returns false in every case, so a caller can show the reason and leave in one statement.
    /// </summary>
    internal static bool Refuse(string reason)
    {
        moduleView.ShowStaticTipsWithId(reason);
        return false;
    }

    public void Clear()
    {
        // Ends a drag that is still going on, so that the icon isn't left in the player's hand
        // after clearing.
        if (IsDragged) OnEndDrag(null);
        flyItem.Clear();
    }
}
