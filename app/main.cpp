/*
 * Runs the program in a window: options are read before the application exists and applied after,
 * then runtime, first screen and event loop follow.
 */
#include "AppDelegate.h"
#include "ProgramOptions.h"
#include "RuntimeStart.h"
#include "platform/core/Program.h"
#include "platform/screen/Screen.h"

int main(int count, char **words)
{
    const ProgramOptions options = ProgramOptions::read(count, words);
    plat::Program program(count, words, true);
    options.apply();
    startRuntime();
    AppDelegate delegate;
    delegate.didFinishLaunching(options.packageName(), options.formName(), options.reason);
    plat::Screen::open();
    return program.run();
}
