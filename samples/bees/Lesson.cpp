/*
 * Builds a lesson in three parts: a course of steps that must be taken in order, a question with
 * three answers, and a sound to listen to. A step shows its card over the introduction and hides
 * it again before the next one. The parts are linked by the names of their widgets, and the script
 * reports in SAID what has been done or chosen.
 */
#include "samples/bees/Lesson.h"

#include "samples/widgets/EBookTexts.h"
#include "samples/writer/Wav.h"

#include <QBuffer>
#include <QImage>

namespace sample::beebook {

using namespace pages;

namespace {

// Three columns of 126 with gaps of 11, hence 137 from one to the next. They start at 40, 177 and
// 314, and the last ends at 440, the edge of the page's room.
QRect column(int index, int top)
{
    return {40 + 137 * index, top, 126, 56};
}

void addIntro(Form &form)
{
    auto &card = addShape<RoundSquare>(form, {40, 244, 400, 170}, Sky);
    card.attrib.title = "How is honey made?\nPress the steps, one by one.";
    card.attrib.alignment = Centre;
    card.attrib.fontKey = form.gdi.add(TextFont{{"굴림체", 18}, Bark});
}

// A card that covers the words of the introduction while it is read.
void addCard(Form &form, const QString &name, const QString &spoken, const QString &korean)
{
    auto &card = form.add<EBookText>(name, {52, 288, 376, 90}).attrib;
    // Hidden until its step runs. The cards share one place, so two on show would cover each
    // other.
    card.flags = Attrib::Hidden;
    card.brushFill = true;
    // The same colour as the ground of the introduction, so that its words seem to vanish while
    // the card is open.
    card.brushKey = form.gdi.add(Brush{Sky});
    card.rtf = rtf(spoken + '\n' + korean, 17, Bark, RtfAlign::Centre);
    // Only the English words are timed and spoken; the Korean line is there to be read.
    card.timeWords(spoken, 0.3);
    card.voice = VoiceInfo::speech(spoken);
}

void addCourse(Form &form)
{
    const char *const steps[][3] = {
        {"1  Gather", "A bee sips sweet nectar\nfrom a hundred flowers.", "벌이 꽃꿀을 모아요."},
        {"2  Dry", "At home her sisters fan it\nwith their wings.", "날개로 바람을 일으켜요."},
        {"3  Seal", "A lid of wax keeps the honey\nuntil winter comes.", "밀랍으로 뚜껑을 덮어요."},
    };
    addIntro(form);
    // Each round makes a card and the button that opens it. For the first, STEP1 shows and hides
    // CARD1 and leads to STEP2. The last one has an empty `next` and is marked as the end.
    for (int i = 0; i < 3; ++i) {
        const QString card = QStringLiteral("CARD%1").arg(i + 1);
        addCard(form, card, steps[i][1], steps[i][2]);
        auto &button = addButton(form, QStringLiteral("STEP%1").arg(i + 1), steps[i][0], column(i, 172));
        const QString next = i < 2 ? QStringLiteral("STEP%1").arg(i + 2) : "";
        makeStep(button,
                 {.execute = card, .next = next, .hide = card, .starts = i == 0, .ends = i == 2, .autoClose = true});
    }
}

void addChoice(Form &form)
{
    // The buttons take the key of a picture for this state, so the plain colour is packed into a
    // picture of one pixel.
    QImage selected(1, 1, QImage::Format_RGB32);
    selected.fill(QRgb(Honey));
    QBuffer file;
    selected.save(&file, "PNG");
    const int selectedKey = form.gdi.add(Picture{file.data(), "selected.png"});

    addText(form, "Who makes the honey?", {40, 446, 400, 44}, 18, Bark, Left);
    auto &group = form.add<EBookAnimationGroup>("WHO", {40, 500, 400, 56});
    group.attrib.toggleButton = true;
    for (const QString title : {"Queen", "Worker", "Drone"}) {
        // The number of members so far is the column, so the button must be placed before its name
        // is appended.
        const QRect rect = column(int(group.members.size()), 500);
        addButton(form, title.toUpper(), title, rect).attrib.rolloverKey = selectedKey;
        // The script gets this name in WHO.click and compares it with WORKER, so a new title for
        // the right answer needs a change there too.
        group.members.append(title.toUpper());
    }
}

void addHum(Form &form)
{
    addText(form, "What does a hive sound like?", {40, 600, 400, 44}, 18, Bark, Left);
    form.add<EBookVoice>("HUM", {40, 654, 56, 56}).attrib.wavData = wav(2, 230);
    auto &listen = addButton(form, "LISTEN", "Listen", {112, 654, 328, 56});
    // The button starts the sound by itself through the name in refName, which is why the script
    // has no handler for a click on LISTEN.
    listen.attrib.action = RunWidget;
    listen.attrib.refName = "HUM";
}

} // namespace

void addLesson(BeesBook &book)
{
    Form form = page("From flower to honey");
    addCourse(form);
    addChoice(form);
    addHum(form);
    // STEP3.1520 adds its words to what SAID holds, and so builds on the line that STEP3.1521
    // writes. The answer to WHO starts as a no and is replaced only for WORKER.
    form.script.text = R"(
        on open() { Global("이수모드") = "1"; } // the steps in their order
        on STEP1.1521() { SAID.value = "Step 1 is done."; }
        on STEP2.1521() { SAID.value = "Step 2 is done."; }
        on STEP3.1521() { SAID.value = "Step 3 is done."; }
        on STEP3.1520() { SAID.value = SAID.value & " The honey is ready!"; }
        on WHO.click(name) {
            SAID.value = "No, try another one.";
            if (name == "WORKER") { SAID.value = "Yes, the workers do!"; }
        }
        on HUM.1516() { SAID.value = "That was the hum of many wings."; }
    )";
    book.add(std::move(form), {"tap STEP1", "tap WORKER", "tap LISTEN"});
}

} // namespace sample::beebook
