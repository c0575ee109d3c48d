namespace Client;

/// <summary>Leads one unit through a fight.</summary>
public partial class QVAIController : QVBehaviour
{
    /// <summary>Its place in the formation, from 1.</summary>
    public int setUpPos;
}
