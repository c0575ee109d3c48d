namespace Tools;

enum Hair { TopKnot, Long, White, None }
