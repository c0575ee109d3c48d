/*
 * Names the outcomes of a path search.
 */
namespace Engine;

/// <summary>
/// NotCalculated stays first, since a new path's state defaults to zero.
/// </summary>
public enum PathState { NotCalculated, Error, Complete, Partial }
