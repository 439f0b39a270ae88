/*
 * Builds the quiz page and hands it to the book. One drawing of a bee serves twice, as an answer
 * in the picture quiz and as the picture that is dragged to the flower. The script puts its
 * replies into SAID, and the animation that turns BEE is set off by the right answer.
 */
#include "samples/bees/Quiz.h"

#include "samples/bees/Drawings.h"
#include "samples/widgets/EBookPictures.h"
#include "samples/writer/Animation.h"
#include "samples/writer/Rtf.h"

namespace sample::beebook {

void addQuiz(BeesBook &book)
{
    Form form = page("Do you know?");
    const int bee = drawBee(form);
    auto &quiz = form.add<EBookMultiImage>("QUIZ", {40, 170, 400, 370}).attrib;
    quiz.columns = 3;
    quiz.isQuiz = true;
    // Counts from one: the entries below run ladybird, bee, butterfly, so the bee is number 2.
    // Another order there needs another number here.
    quiz.rightAnswer = 2;
    quiz.rightComment = "The bee!";
    quiz.wrongComment = "Look again.";
    quiz.title = rtf("Who lives in a hive? Tick one.", 14, Bark);
    quiz.titleHeight = 36;
    quiz.captionHeight = 52;
    for (const int key : {drawLadybird(form), bee, drawButterfly(form)})
        quiz.entries.append(ImageInfo{.key = key, .cell = {96, 96}});

    pages::addText(form, "Bring the bee to her flower.", {40, 570, 400, 44}, 18, Bark, pages::Left);
    form.add<EBookSingleImage>("FLOWER", {290, 630, 140, 140}).attrib.entries = {{.key = drawFlower(form)}};
    form.add<EBookSingleImage>("BEE", {50, 640, 110, 110}).attrib.entries = {{.key = bee}};
    Animation joy = rotate(360);
    joy.target = "BEE";
    joy.trigger = 2600; // the right answer
    form.animations.push_back(joy);

    form.script.text = R"(
        on 34() { BEE.841 = true; }
        on QUIZ.28(isRight) {
            SAID.value = "Not this one.";
            if (isRight) { SAID.value = "Well done!"; }
        }
        on 46(dragged, target) { if (target == "FLOWER") { SAID.value = "The bee has found her flower."; } }
    )";
    // Has to come last, as the form is moved away and its content is gone from here.
    book.add(std::move(form), {"tap QUIZ"});
}

} // namespace sample::beebook
