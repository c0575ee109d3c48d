using Tests.School;

namespace Tests.Disciples;

public class SquadTests
{
    const string Window = "BuildingMain/Team";

    [Fact]
    public void A_new_squad_takes_nobody_from_those_that_the_server_has_kept()
    {
        using var school = new PlayedSchool();
        school.Enter();
        Open();
        school.Click(Window, "window/btnRecall");
        school.Pass(1);
        Choose("林小满");
        Choose("苏禾");
        Choose("林小满"); // this squad ends
        school.Click(Window, "window/btnClose");
        school.ClickLeave();
        school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        school.Enter();
        Open();
        Choose("陆听松");
        Assert.Equal(["2 c2", "3 c3"], school.ServedTeams());
        Assert.Empty(school.Game.Errors);

        void Open()
        {
            school.Click("MainPanel/Main", "btnTeam");
            school.Game.RunUntil(() => PlayedGame.UI(Window) != null);
        }

        void Choose(string disciple)
        {
            school.ClickEntry(Window, "people", disciple);
            school.Click(Window, "window/btnSquad");
            school.Pass(1);
        }
    }
}
