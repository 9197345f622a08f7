/*
 * Draws one stage of the building and moves its worker, a pooled piece that is fetched when needed
 * and given back afterwards. SetData brings in a new state, but holds it back while a stroke
 * (_playRoutine) or a change of picture (_isPlayEffect) is running. PlayPutAnim plays a stroke,
 * and SwitchToNext fades to the next picture and ends by calling SetData with one step more. Clear
 * stops it all and returns the worker; the next state that is applied makes the layer usable
 * again.
 */
using System.Collections;

namespace Town;

/// <summary>
/// One stage of the building in its window, with the ground as stage 0. Its picture shows everything that stands by then, so that the next
/// one only has to fade in over it. A worker stands on the stage that is being built.
/// </summary>
public sealed class UnionBuildLayerItem : Component
{
    /// <summary>
    /// In seconds. SWITCHES must be longer than COMES, so that the new picture is fully there
    /// before the state moves on.
    /// </summary>
    const float COMES = 2, GOES = 0.2f, WORKER_COMES = 1, WORKER_GOES = 0.5f, SWITCHES = 2.5f, BREATH = 1;
    const int PLACES = 3; // for the worker, in each stage

    public Image imageCurr;
    public Image? imageNext;

    /// <summary>
    /// _prefabName is set when the worker is ordered, before it arrives; empty means that none is
    /// wanted.
    /// </summary>
    string _buildId = "", _prefabName = "";
    int _showStage, _progress;
    IUnionBuildAnimInfo? _animInfo;
    Node? _animObject, _tempAnimObj;
    Animator? _animator;
    bool _isOnekeyPut, _isPlayEffect, _isCleared;
    Routine? _playRoutine, _delayRoutine;

    /// <summary>
    /// Progress is ten times the stage plus the steps: 23 is stage 2 after 3 steps.
    /// </summary>
    int Step => _progress % 10;

    /// <summary>
    /// The ground has no row of its own and borrows that of stage 1, whose first picture is the
    /// bare ground.
    /// </summary>
    TplUnionBuildStage? Row => moduleUnionBuild.GetUnionBuildStageTpl(_buildId, Math.Max(_showStage, 1));

    /// <summary>The picture of the stage after a number of steps. The first stage begins with the bare ground.</summary>
    string? LookAfter(int step) => Row?.stageImages.ElementAtOrDefault(_showStage <= 1 ? step : step - 1);

    static void Show(Image image, string? look)
    {
        if (look is not null) image.SetTexture(ModuleUnionBuild.STAGE_BUNDLE_NAME, look);
    }

    // ---- how far the window has shown it

    /// <summary>Shows how far the building is. While something moves here this waits, and only the latest state is shown then.</summary>
    public void SetData(string buildId, int showStage, int progress, IUnionBuildAnimInfo animInfo)
    {
        DropCopy();
        // Clear sets _progress to 0, so that a window opened again at, say, 23 is drawn and not
        // skipped here.
        if (progress == _progress && buildId == _buildId) return;
        _delayRoutine?.Stop();
        if (_playRoutine is null && !_isPlayEffect) _SetData(buildId, showStage, progress, animInfo);
        else _delayRoutine = StartRoutine(Later());

        IEnumerator Later()
        {
            yield return Wait.While(() => _playRoutine is not null || _isPlayEffect);
            _delayRoutine = null;
            _SetData(buildId, showStage, progress, animInfo);
        }
    }

    void _SetData(string buildId, int showStage, int progress, IUnionBuildAnimInfo animInfo)
    {
        _buildId = buildId;
        _showStage = showStage;
        _progress = progress;
        _animInfo = animInfo;
        _isCleared = false;
        int shown = progress / 10, last = moduleUnionBuild.GetMaxStage(buildId);
        // Shows the stage being built and the one below it: at 23, stages 2 and 1. At the last
        // stage the one two below stays as well: with 4 stages, 40 shows 4, 3 and 2.
        bool isVisible = shown == showStage || shown == showStage + 1 || (shown == last && showStage == last - 2);
        Node.SetActive(isVisible);
        if (isVisible)
        {
            // Undoes what SwitchToNext left behind: a faded current picture and the next one lying
            // over it.
            imageCurr.Color = Color.White;
            imageCurr.Node.SetActive(true);
            imageNext?.Node.SetActive(false);
            if (showStage == 0) Show(imageCurr, LookAfter(0));
            else if (showStage >= shown)
            {
                // Before its first step a stage has no picture of its own, and the layer below is
                // seen. After 2 steps, stage 1 shows picture 2, but stage 2 shows picture 1, as it
                // has no ground.
                imageCurr.Node.SetActive(Step > 0);
                if (Step > 0) Show(imageCurr, LookAfter(Step));
                _LoadPrefab(onekeyPut: false, isKnown =>
                {
                    if (!isKnown) Fade(_animObject!, from: 0, to: 1, WORKER_COMES);
                    _SwitchAnim(play: false);
                });
                // Leaves before the recycling below, which is only for layers without a worker.
                return;
            }
            else Show(imageCurr, Row?.stageImages.LastOrDefault());
        }
        _RecyclePrefab();
    }

    // ---- the worker

    bool _NeedShowAnim() => _showStage > 0 && Node.ActiveSelf && Step < PLACES && Row is not null;

    /// <param name="callback">Gets whether the worker was there already.</param>
    void _LoadPrefab(bool onekeyPut, Action<bool> callback)
    {
        // No worker stands on the ground, on a hidden layer or after the third step; the callback
        // is not called then.
        if (!_NeedShowAnim())
        {
            _RecyclePrefab();
            return;
        }
        string name = onekeyPut ? Row!.onekeyPutAnim : Row!.normalPutAnim;
        if (_animObject.Exists() && name == _prefabName)
        {
            callback(true);
            return;
        }
        // Must come before the new name is set, because it returns the old piece under the old
        // name and then empties the name.
        _RecyclePrefab();
        _isOnekeyPut = onekeyPut;
        _prefabName = name;
        if (name != "") ObjectPoolManager.Instance.GetObject(name, name, piece => Arrive(name, piece, callback), is_ui: true);
    }

    void Arrive(string name, Node? piece, Action<bool> callback)
    {
        if (piece is null) return;
        var animator = piece.All<Animator>(inactiveToo: true).FirstOrDefault();
        if (animator is null) Log.Error($"预制件 {name} 找不到动画播放组件");
        // The piece may come late: the layer may be gone or cleared, want another worker, have one
        // already or need none. Then it goes back to the pool under the name it was ordered by.
        if (!this.Exists() || _isCleared || name != _prefabName || _animObject.Exists() || !_NeedShowAnim() || animator is null)
        {
            ObjectPoolManager.Instance.ReturnObject(name, name, piece, is_ui: true);
            return;
        }
        _animObject = piece;
        _animator = animator;
        callback(false);
    }

    void _RecyclePrefab()
    {
        if (_animObject.Exists()) ObjectPoolManager.Instance.ReturnObject(_prefabName, _prefabName, _animObject, is_ui: true);
        _animObject = null;
        _animator = null;
        // An empty name also makes Arrive refuse a piece that is still on its way.
        _prefabName = "";
    }

    /// <summary>
    /// Stage 2 after 1 step gives (2 - 1) * 3 + 1 = 4.
    /// </summary>
    Node? PlaceAfter(int steps) => _animInfo?.GetAnimPos((_showStage - 1) * PLACES + steps);

    static void Put(Node piece, Node? place)
    {
        piece.SetParent(place, keepPlace: false);
        piece.LocalPosition = Vector3.Zero;
        piece.LocalScale = Vector3.One;
        piece.SetActive(true);
    }

    static void Fade(Node piece, float from, float to, float seconds)
    {
        var whole = piece.GetOrAdd<AlphaGroup>();
        // An older fade would go on changing the same alpha. With from equal to to, the value is
        // just set at once.
        Tweens.Kill(whole);
        whole.Alpha = from;
        if (from != to) whole.Fade(to, seconds);
    }

    void _SwitchAnim(bool play)
    {
        if (!_animObject.Exists() || !_animator.Exists()) return;
        Put(_animObject, PlaceAfter(Step));
        if (!play) _StopAnim(_animator);
        else
        {
            Fade(_animObject, 1, 1, 0);
            // A stroke that is already running is not started again.
            _playRoutine ??= StartRoutine(_PlayAnim(_animator));
        }
    }

    IEnumerator _PlayAnim(Animator animator)
    {
        animator.Enabled = true;
        animator.Play("idle");
        yield return null;
        yield return Wait.Seconds(animator.ClipLength * (_isOnekeyPut ? 3 : 1));
        // Cleared before the worker is put to rest, since Rest turns the animator off only when no
        // stroke is running.
        _playRoutine = null;
        _SwitchAnim(play: false);
    }

    /// <summary>Lets the worker rest in the pose of the last stroke.</summary>
    void _StopAnim(Animator animator)
    {
        animator.Enabled = true;
        animator.Play("idle", 0.99f);
        StartRoutine(Rest());

        IEnumerator Rest()
        {
            yield return null;
            // A new stroke may have begun during that frame, and it needs the animator.
            if (animator.Exists() && _playRoutine is null) animator.Enabled = false;
        }
    }

    public void PlayPutAnim(bool onekeyPut) => _LoadPrefab(onekeyPut, _ => _SwitchAnim(play: true));

    // ---- one step further

    /// <summary>Fades in the picture of the next step over the last one. A finished stage gets fireworks.</summary>
    public IEnumerator SwitchToNext()
    {
        if (Step == 0) yield return Wait.Seconds(BREATH);
        // A waiting update is dropped; this routine sets the next state itself at its end.
        _delayRoutine?.Stop();
        _delayRoutine = null;
        yield return Wait.While(() => _playRoutine is not null || _isPlayEffect);
        // From here on, SetData holds new states back until the pictures have changed.
        _isPlayEffect = true;
        _animator.OrNull()?.Enabled = false;
        string? look = LookAfter(Step + 1);
        if (imageNext is not null)
        {
            imageNext.Node.SetActive(true);
            Show(imageNext, look);
            imageNext.Color = Color.White with { A = 0.001f };
            imageNext.Fade(1, COMES);
        }
        if (imageCurr.Node.ActiveSelf) imageCurr.Fade(0, GOES).SetDelay(COMES - GOES); // only at the end, or the ground would shine through
        bool isLast = look == Row?.stageImages.LastOrDefault();
        if (_animObject.Exists())
        {
            Fade(_animObject, 1, 0, WORKER_GOES);
            // A copy appears at the next place while the worker fades out here, so that it seems
            // to change places. After the last picture there is no next place in this stage.
            if (!isLast && PlaceAfter(Step + 1) is { } place)
            {
                DropCopy();
                Put(_tempAnimObj = _animObject.Copy(place), place);
                Fade(_tempAnimObj, 0, 1, COMES);
            }
        }
        Burst(_animInfo!.GetEffectObj(), _animInfo.GetEffectPos(_showStage - 1));
        if (isLast) Burst(_animInfo.GetLihuaObj(), _animInfo.GetLihuaPos(_showStage - 1));
        yield return Wait.Seconds(SWITCHES);
        // Must be false before SetData below, which would otherwise put the new state off and wait
        // for this very flag.
        _isPlayEffect = false;
        // The worker had faded out; it becomes visible again because SetData moves this same piece
        // to the next place and drops the copy.
        if (_animObject.Exists()) Fade(_animObject, 1, 1, 0);
        Show(imageCurr, look);
        SetData(_buildId, _showStage, _progress + 1, _animInfo);
    }

    static void Burst(Node effect, Node? place)
    {
        // Turned off first, so that an effect still active from the last step is switched on anew
        // by Put.
        effect.SetActive(false);
        Put(effect, place);
    }

    void DropCopy()
    {
        if (_tempAnimObj.Exists()) _tempAnimObj.Destroy();
        _tempAnimObj = null;
    }

    /// <summary>Stops everything that moves, because the window closes.</summary>
    public void Clear()
    {
        StopAllRoutines();
        // The stopped routines can no longer reset these themselves, and a leftover one would keep
        // the next SetData waiting.
        _playRoutine = null;
        _delayRoutine = null;
        _RecyclePrefab();
        _progress = 0;
        _isCleared = true;
        _isPlayEffect = false;
        Tweens.Kill(imageCurr);
        Tweens.Kill(imageNext);
        DropCopy();
    }
}
