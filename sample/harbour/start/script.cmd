// The commands of level scripts, with what they take
commands
{
}
