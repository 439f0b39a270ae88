/*
 * Runs the program without a window and feeds it steps from standard input until they end or one
 * fails. A failed step prints its fault to standard output and gives the exit code 1; "appEnds" is
 * sent only after the last step has succeeded.
 */
#include "AppDelegate.h"
#include "Driver.h"
#include "ProgramOptions.h"
#include "RuntimeStart.h"
#include "platform/core/AppEvents.h"
#include "platform/core/Clock.h"
#include "platform/core/Program.h"

#include <QTemporaryDir>

#include <cstdio>
#include <iostream>
#include <string>

namespace {

constexpr const char *steps =
    "\nThere is no window. What a person does comes from the standard input, one step a line, such as:\n"
    "  wait, press TEXT, tap WIDGET, type WIDGET TEXT, value WIDGET, texts, back, shot FILE.png\n"
    "All steps stand in app/README.md of the source.\n";

} // namespace

// veltra-drive: the program in the hands of a script. Reads a person's steps from standard input.
int main(int count, char **words)
{
    ProgramOptions options = ProgramOptions::read(count, words, steps);
    const plat::Program program(count, words, false);
    static const QTemporaryDir folder; // static: removed by exit() too
    // Without --documents each run starts with an empty folder of its own.
    if (options.documents.isEmpty())
        options.documents = folder.filePath("Documents");
    options.apply();
    // Stopped before anything starts, so that even the launch delay passes only when a step
    // advances the clock.
    plat::Clock::stop();
    startRuntime();
    AppDelegate delegate;
    delegate.didFinishLaunching(options.packageName(), options.formName(), options.reason);

    Driver driver;
    std::string line;
    while (std::getline(std::cin, line)) {
        if (driver.run(QString::fromStdString(line)))
            continue;
        std::printf("error: %s\n", driver.fault().toUtf8().constData());
        return 1;
    }
    plat::AppEvents::send("appEnds");
    return 0;
}
