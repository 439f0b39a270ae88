/*
 * Builds the first page from two drawn pictures and a title, and has the meadow and the title
 * animated as soon as the form opens. A tap on the bee makes the script write a line into SAID.
 */
#include "samples/bees/Cover.h"

#include "samples/bees/Drawings.h"
#include "samples/widgets/EBookPictures.h"
#include "samples/writer/Animation.h"
#include "samples/writer/Rtf.h"
#include "samples/writer/Wav.h"

namespace sample::beebook {

void addCover(BeesBook &book)
{
    Form form = page("");
    pages::addText(form, "A year with the bees", {40, 110, 400, 70}, 28, Bark).attrib.name = "TITLE";
    form.add<EBookSingleImage>("MEADOW", {40, 210, 400, 320}).attrib.entries = {
        {.key = drawSeason(form, Summer),
         .caption = rtf("꿀벌과 함께하는 한 해", 14, Bark, RtfAlign::Centre),
         .captionHeight = 40}};
    auto &bee = form.add<EBookSingleImage>("BEE", {170, 580, 140, 140}).attrib;
    bee.entries = {{.key = drawFlyingBee(form)}};
    bee.voices = {VoiceInfo::recording(wav(1, 230))};

    // The pairs are taken by value, because the elements of an initializer list are const and the
    // animation is still changed here.
    for (auto [animation, target] :
         {std::pair{fly(Animation::Appear, Way::Left), "MEADOW"}, std::pair{textTyping(), "TITLE"}}) {
        // The count before the push serves as the number, so a form without animations gets 0 and
        // then 1.
        animation.number = int(form.animations.size());
        animation.target = target;
        animation.trigger = Animation::FormOpens;
        form.animations.push_back(animation);
    }
    form.script.text = R"(on BEE.click() { SAID.value = "Bzzz! Come along."; })";
    book.add(std::move(form), {"tap BEE"});
}

} // namespace sample::beebook
