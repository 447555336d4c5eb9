// The commands of level scripts, with what they take
commands
{
    command
    {
        name(HealthHudShow)
        argument(1, number)
    }
    command
    {
        name(Subtitle)
        argument(1, text)
    }
    command
    {
        name(Wait)
        argument(1, number)
    }
}
