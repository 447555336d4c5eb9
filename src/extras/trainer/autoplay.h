// Plays test scripts: commands with their times, for runs that nobody watches.
//
//   RECOMP_AUTOPLAY=FILE          a command in each line:  12.5 level 8
//                                 which waits while the game pauses or shows a notice
//   RECOMP_BOOT_CHECKPOINT=FILE   begins with the progress and in the level of a checkpoint
//
//   god, noclip, instakill 1      switch these of the trainer on, or off with 0
//   level 8                       goes to a level
//   tp 120 0 -35.5                puts the hero there
//   script NAME                   starts a script of the level
//   capture                       saves the next frame as a picture beside the program
//   captures 2.5 10               does so ten times, every 2.5 s
//   dump FOLDER                   writes the game's memory into a folder
//   quit                          ends the program
//   quitafter 60                  does so after so many seconds, also in a pause
#pragma once

namespace extras {

/// Takes the steps from a file, in place of earlier ones. Their clock starts with the next autoplay_run.
void autoplay_load(const char* path);

void boot_checkpoint_load(const char* path);

/// Carries out the steps whose time has come. The first call reads the variables above.
void autoplay_run();

}  // namespace extras
