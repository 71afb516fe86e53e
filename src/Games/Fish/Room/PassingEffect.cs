using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;

namespace HoaDang.Games.Fish.Room;

/// <summary>Plays a clip of its template once, and goes.</summary>
public sealed class PassingEffect(ObjectPool pool) : Component
{
    private Animator Animator => field ??= Node.Get<Animator>();

    public void Play(string clip) => Animator.Play(clip);

    protected override void OnCreated() => Animator.Ended += _ => pool.Recycle(Node);
}
