/*
 * Stages of a connection; SocketConnect sets Connecting once the socket is connected.
 */
namespace Client;

public enum NetConnectState { None = 0, BeginConnect = 1, Connecting = 2, RecvData = 4, DisConnect = 5 }
