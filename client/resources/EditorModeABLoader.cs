namespace Client;

public class EditorModeABLoader(QVResourceMgr manager) : MobileABLoader(manager);
