namespace Client;

// An event's handlers all have one of these types, its signature.
public delegate void Callback_del();

public delegate void Callback_del<T>(T a);

public delegate void Callback_del<T, U>(T a, U b);

public delegate void Callback_del<T, U, V>(T a, U b, V c);

public delegate void Callback_del<T, U, V, W>(T a, U b, V c, W d);
