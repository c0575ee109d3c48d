namespace Client;

public class IOSABLoader(QVResourceMgr manager) : MobileABLoader(manager);
