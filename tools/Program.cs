namespace Tools;

static class Program
{
    static int Main(string[] arguments)
    {
        switch (arguments)
        {
            case ["models", var folder]:
                ModelGenerator.Run(folder);
                return 0;
            default:
                Console.Error.WriteLine("models FOLDER   writes the models as GLB files and their textures as PNG files");
                return 1;
        }
    }
}
