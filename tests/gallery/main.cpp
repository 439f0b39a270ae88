/*
 * Shows the gallery in a window, or with --pictures draws its pages into PNG files and ends. In
 * the second mode the clock is stopped, a temporary device folder is filled, and each wanted page
 * becomes the root controller while advance() moves the time by hand. The exit status is then the
 * number of pictures that could not be saved, or 1 if the folder cannot be made.
 */
#include "gallery/Gallery.h"
#include "platform/core/Clock.h"
#include "platform/core/Device.h"
#include "platform/core/Program.h"
#include "platform/drawing/Codes.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Screen.h"

#include <QDir>
#include <QTemporaryDir>

#include <cstdio>

namespace {

// Goes in frames of 1/60 so that animations pass through their steps, and settles before each one;
// the settle after the loop takes what the last frame set going.
void advance(double seconds)
{
    constexpr double frame = 1 / 60., patience = 60;
    for (double passed = 0; passed < seconds; passed += frame) {
        plat::Program::settle(patience);
        plat::Clock::step(frame);
    }
    plat::Program::settle(patience);
}

// What the camera sees, and whom the address book knows.
void fillDevice(const QString &folder)
{
    QDir(folder).mkpath("pictures");
    plat::codeImage("veltra", "QRCode", {640, 480}).save(folder + "/pictures/1.png");
    QFile persons(folder + "/persons.json");
    if (persons.open(QFile::WriteOnly))
        persons.write(R"([{"name": "김민수", "phones": [["mobile", "010-1234-5678"]]}, {"name": "Lee Ji-eun"}])");
}

int savePictures(const QDir &folder, const QString &only)
{
    int failed = 0;
    for (const Group &group : Gallery::groups()) {
        for (const Page &page : group.pages) {
            if (!only.isEmpty() && page.name != only)
                continue;
            plat::Controller::setRoot(std::make_shared<PageScreen>(page));
            advance(page.seconds);
            const QString file = folder.filePath(QString(page.name).replace(' ', '-') + ".png");
            failed += !plat::Screen::picture().save(file);
            // Comes after the picture, so an alert is still in it; one answer may bring the next
            // alert, hence the loop.
            while (plat::shownAlert()) {
                plat::answer(0);
                advance(0.5);
            }
            plat::Clock::step(10); // until the last message has gone
        }
    }
    plat::Controller::setRoot(std::make_shared<Gallery>());
    advance(0.5);
    failed += !plat::Screen::picture().save(folder.filePath("Gallery.png"));
    // Lets the last screen go while the Program in main still exists.
    plat::Controller::setRoot(nullptr);
    return failed;
}

} // namespace

int main(int count, char **words)
{
    const QString option = QString::fromLocal8Bit(count > 1 ? words[1] : "");
    if (!option.isEmpty() && (option != "--pictures" || count < 3)) {
        std::fputs("veltra-gallery [--pictures DIR [PAGE]]\n", stderr);
        return 1;
    }
    const QTemporaryDir device;
    if (!option.isEmpty())
        qputenv("PLAT_DEVICE", device.path().toUtf8());
    plat::Program program(count, words, option.isEmpty());
    if (!option.isEmpty()) {
        plat::Clock::stop();
        fillDevice(device.path());
        const QDir folder(QString::fromLocal8Bit(words[2]));
        return folder.mkpath(".") ? savePictures(folder, QString::fromLocal8Bit(count > 3 ? words[3] : "")) : 1;
    }
    plat::Controller::setRoot(std::make_shared<Gallery>());
    plat::Screen::open();
    return program.run();
}
