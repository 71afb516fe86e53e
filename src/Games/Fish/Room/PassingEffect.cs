using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;

namespace HoaDang.Games.Fish.Room;

/// <summary>Plays its template's clip once, and goes.</summary>
public sealed class PassingEffect(ObjectPool pool, string clip) : Component
{
    private Animator Animator => field ??= Node.Get<Animator>();

    protected override void OnCreated() => Animator.Ended += _ => pool.Recycle(Node);

    protected override void OnEnabled() => Animator.Play(clip);
}
