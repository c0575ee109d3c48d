/*
 * Received packets are marked Success; Failure and TimeOut are negative.
 */
namespace Client;

public enum NetPacketState { Success = 0, Failure = -1, TimeOut = -2 }
