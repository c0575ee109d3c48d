/*
 * Lists the request kinds; only POST gives HttpRequestData a form.
 */
namespace Client;

[LuaBound]
public enum HttpRequestType { GET, POST, DELETE, PUT }
