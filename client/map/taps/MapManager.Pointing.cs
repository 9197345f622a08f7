namespace Town;

// Where somebody is led, a finger waits.
public partial class MapManager
{
    /// <summary>What can be cleared shows its price, as after a first tap.
    /// Nothing begins by that, however often somebody is led there.</summary>
    public void PointOut(BaseGameObject target)
    {
        CheckClickSimpleModel(target);
        if (target.m_data.type == OBJECT_TYPE.RESOURCE) SelectResObject(target, show_nearby: false, begins: false);
        GuideArrow.Show(target, needOffset: false, needMove: false, needHide: true);
    }
}
