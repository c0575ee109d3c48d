namespace Client;

/// <summary>Which buttons the message box has: the page of its controller.</summary>
public enum MessageState { All, Sure, Cancel, Close, Sure_Close, Cancel_Close, Sure_Cancel }
