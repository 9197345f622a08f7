namespace Town;

/// <summary>A hole out of which moles look, and sometimes something that is better left alone.</summary>
[ForBuildings(BuildType.WamMole)]
public class BuildMoleGameObject : BuildGameObject
{
    int _curShowingMole, _curActualIndex;
    float _curLeftTime;
    TplWhackAMole? _tpl;
    Dictionary<int, int> _curMoleOrder = [];

    /// <summary>Null until the model is there.</summary>
    public MoleNode? moleNode => field.OrNull() ?? (field = Node.GetBelow<MoleNode>(inactiveToo: true));

    public void SetData(TplWhackAMole tpl, Dictionary<int, int> moleOrder) => (_tpl, _curMoleOrder) = (tpl, moleOrder);

    public override void UpdatePerSecond() { }

    protected override void FixedUpdate()
    {
        if (_tpl is not { } row) return;
        int elapsed = row.timer - moduleMap.GetWhackingMoleRemainTime();
        // A long frame may have skipped some.
        foreach (int second in _curMoleOrder.Keys.Where(second => second <= elapsed).Order().ToArray())
        {
            ShowMole(_curMoleOrder[second]);
            _curMoleOrder.Remove(second);
        }
        if (_curLeftTime <= 0 || (_curLeftTime -= Clock.FixedDelta) > 0) return;
        Lower();
        _curShowingMole = 0;
        _curActualIndex = 0;
    }

    void Lower()
    {
        if (moleNode is { } node && _curActualIndex < node.moles.Length) node.moles[_curActualIndex].SetBool("work", false);
    }

    /// <param name="index">Its kind, from 1 on. Holes with fewer kinds leave it out.</param>
    public void ShowMole(int index)
    {
        if (_tpl is not { } row || moleNode is not { } node || index > node.moles.Length) return;
        int actualIndex = Array.LastIndexOf(row.moleIds, index);
        if (actualIndex < 0 || actualIndex >= node.moles.Length) return;
        _curShowingMole = index;
        _curActualIndex = actualIndex;
        _curLeftTime = row.duration[actualIndex];
        for (int i = 0; i < node.moles.Length; i++)
        {
            node.moles[i].Play("idle");
            node.moles[i].SetBool("work", i == actualIndex);
        }
    }

    public void ResetMoleStatus()
    {
        Forget();
        foreach (var mole in moleNode?.moles ?? []) mole.SetBool("work", false);
    }

    void Forget()
    {
        _curShowingMole = _curActualIndex = 0;
        _curLeftTime = 0;
        _tpl = null;
        _curMoleOrder = [];
    }

    public override void OnClick()
    {
        if (!moduleMap.IsWhackingMole())
        {
            base.OnClick();
            return;
        }
        if (_curShowingMole <= 0 || _tpl is not { } row || moleNode is not { } node) return;
        int score = row.scoreNums[_curActualIndex];
        var mole = node.moles[_curActualIndex];
        Lower();
        mole.Play(score < 1 ? "idle" : "hit");
        if (score < 1) node.Explode();
        SoundManager.Instance.PlayEffect(score < 1 ? "bomb_explode" : "mine2");
        moduleMap.AddMoleHitCount(score);
        UIItemAnimationManager.Instance.PlaySimpleScoreAnim(GetHUDWorldPosition(false), 75, row.scoreIcon, score, 2);
        _curShowingMole = 0;
        _curActualIndex = 0;
        _curLeftTime = 0;
    }

    public override void Clear()
    {
        Forget();
        base.Clear();
    }
}

/// <summary>What can look out of a hole, kind by kind.</summary>
public sealed class MoleNode : Component
{
    public Animator[] moles = [];

    protected override void OnCreated() => moles = [.. Node.Children.Select(static mole => mole.Get<Animator>()).OfType<Animator>()];

    /// <summary>Raises dust, for those that should have been left alone. Stars would look like a prize.</summary>
    public void Explode() =>
        moduleView.PlayParticleEffect(BaseGameObject.DUST, MapManager.Instance.MapRoot, Node.Position.xy(), DrawingOrder.EFFECTS);

    /// <summary>How many seconds the longest animation of coming up or being hit takes.</summary>
    public float GetMaxShowTime() =>
        moles.Select(static mole =>
                mole.AllClips.FirstOrDefault(static clip => clip.Name.Contains("work") || clip.Name.Contains("hit"))?.Length ?? 0)
            .DefaultIfEmpty(0).Max();
}
