namespace Town;

static class Spinning
{
    const float TURN = 3;

    /// <summary>Lets the light behind a place turn slowly while the player is there, and hides it otherwise.</summary>
    public static void Spin(this Node light, bool isHere)
    {
        Tweens.Kill(light);
        light.LocalAngles = default;
        light.SetActive(isHere);
        if (isHere) light.LocalRotateFar(new(0, 0, 360), TURN).SetEase(Ease.Linear).SetLoops(-1);
    }
}
