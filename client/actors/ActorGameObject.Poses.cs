/*
 * Turns poses, directions and talk into animator parameters, and shows particles in front of the
 * character or behind them. mAnimator finds the animator on first use and keeps it; the renderers
 * and particle nodes are cached likewise until ForgetModel drops all three. SetNumOfDirs and
 * CheckMineAnimations go by the clips of the present model, so their results hold only until the
 * model changes.
 */
namespace Town;

public enum ActorAnimEnum { None, Walk, Mine, Talk }

/// <summary>
/// The order counts: SetActorMineType sends half the number, so Grass is 0, Trees 0.5, Ore 1 and
/// Drink 3.
/// </summary>
public enum ActorAnimMineTypeEnum { Grass, Trees, Ore, Start, Loop, End, Drink }

public enum ActorAnimWalkTypeEnum { Walk, Walk2 }

/// <summary>
/// StartNpcTalk compares by number, so the four directions must not come after Right.
/// </summary>
public enum NPCTalkAnimationType { Empty, None, Forward, Left, Back, Right }

// The poses of a character. Which ones there are depends on the clips of the model.
public partial class ActorGameObject
{
    /// <summary>
    /// Gives six clip names, each stage once with f and once with r, such as
    /// actor_base_mine4_start_f.
    /// </summary>
    static readonly string[] Staged =
        [.. from stage in (string[])["start", "loop", "end"] from side in "fr" select $"actor_base_mine4_{stage}_{side}"];

    Animator? animator;
    List<SpriteRenderer>? mrenderer;
    (Node? Front, Node? Back)? _particles;
    bool is_actor_controller, has_mine4_anim, has_mine5_anim;

    public Animator? mAnimator
    {
        get
        {
            // Searches again if the animator found before is gone, but not once the character
            // itself is gone.
            if (animator.Exists() || !this.Exists()) return animator.OrNull();
            animator = Node.GetBelow<Animator>(inactiveToo: true);
            is_actor_controller = animator?.Parameters.ContainsKey("b_walk") == true;
            return animator;
        }
    }

    public List<SpriteRenderer> mRenderer => mrenderer ??= Node.All<SpriteRenderer>(inactiveToo: true);

    public Node? particles_f => Particles.Front;

    public Node? particles_b => Particles.Back;

    (Node? Front, Node? Back) Particles => _particles ??= (mAnimator?.Node.Find("particles_f"), mAnimator?.Node.Find("particles_b"));

    void ForgetModel() => (animator, mrenderer, _particles) = (null, null, null);

    [ForScripts] public void ClearParticles() => _particles = null;

    // ---- states and parameters

    public void PlayAction(string action_name) => mAnimator?.Play(action_name);

    public void SetActorAnim(ActorAnimEnum status)
    {
        if (mAnimator is not { } model) return;
        model.SetBool("b_walk", status == ActorAnimEnum.Walk);
        model.SetBool("b_mine", status == ActorAnimEnum.Mine);
        model.SetBool("b_talk", status == ActorAnimEnum.Talk);
    }

    public void SetActorMineType(ActorAnimMineTypeEnum mine_type) => mAnimator?.SetFloat("f_mine_type", (int)mine_type * 0.5f);

    public void SetActorWalkType(ActorAnimWalkTypeEnum walk_type) => mAnimator?.SetFloat("f_walk_type", (int)walk_type);

    public void SetFacingDir(bool is_left)
    {
        // Kept in the record even if there is no animator to turn: 0 is left, 1 is right.
        m_data.style = is_left ? 0 : 1;
        mAnimator?.SetFloat("f_x_axis", is_left ? -1 : 1);
    }

    public void SetFrontBack(bool is_front) => mAnimator?.SetFloat("f_y_axis", is_front ? -1 : 1);

    /// <summary>Whether the character faces left.</summary>
    public bool GetFacingDir() => mAnimator is not { } model || model.GetFloat("f_x_axis") < 0;

    /// <summary>Tells the animator which poses the model has for all four directions.</summary>
    public void SetNumOfDirs()
    {
        if (mAnimator is not { } model) return;
        // A pose counts as four-way only if both its _b and its _l clip exist; one alone gives 0.
        foreach (string pose in (string[])["none", "idle", "await"])
            model.SetFloat($"f_{pose}_4dir", model.HasOwnClip($"actor_base_{pose}_b") && model.HasOwnClip($"actor_base_{pose}_l") ? 1 : 0);
    }

    public void CheckMineAnimations()
    {
        if (mAnimator is not { } model) return;
        has_mine4_anim = Staged.All(model.HasOwnClip);
        has_mine5_anim = model.HasOwnClip("actor_base_mine5_f") && model.HasOwnClip("actor_base_mine5_r");
    }

    // ---- particles, which show in front of the character or behind them

    public void UpdateParticleLayer()
    {
        // Reads the field, not mAnimator, so a model that nothing has looked up yet is left alone.
        // The second check keeps controllers without b_walk from being asked for it.
        if (!animator.Exists() || !is_actor_controller || Particles is (null, null)) return;
        // Behind only while walking or talking with f_y_axis at 0 or more, which is facing away. A
        // character who stands still has the front particles, whatever the axis says.
        bool isBehind = (animator.GetBool("b_walk") || animator.GetBool("b_talk")) && animator.GetFloat("f_y_axis") >= 0;
        particles_f?.SetActive(!isBehind && !IsHideModel());
        particles_b?.SetActive(isBehind && !IsHideModel());
    }

    public override void OnModelHideChange(bool setting)
    {
        particles_f?.SetActive(!setting);
        particles_b?.SetActive(!setting);
    }

    // ---- talking

    public void StartNpcTalk(NPCTalkAnimationType animType)
    {
        if (mAnimator is null)
        {
            Log.Error("ActorGameObject.StartNpcTalk: mAnimator is null!");
            return;
        }
        if (animType == NPCTalkAnimationType.Empty) return;
        if (animType == NPCTalkAnimationType.None)
        {
            SetActorAnim(ActorAnimEnum.None);
            PlayAction("none");
            return;
        }
        // Each direction becomes a pair of axes, x then y: Forward gives 1 and -1, Left 1 and 1,
        // Back -1 and 1, Right -1 and -1.
        if (animType <= NPCTalkAnimationType.Right)
        {
            SetFacingDir(is_left: animType is NPCTalkAnimationType.Back or NPCTalkAnimationType.Right);
            SetFrontBack(is_front: animType is NPCTalkAnimationType.Forward or NPCTalkAnimationType.Right);
        }
        SetActorAnim(ActorAnimEnum.Talk);
        PlayAction("talk");
    }

    public void StopNpcTalk() => SetActorAnim(ActorAnimEnum.None);
}
