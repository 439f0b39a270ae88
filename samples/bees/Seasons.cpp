/*
 * Builds a page with three slide shows from pictures that are drawn while the page is made. One
 * loop draws the four seasons and enters each picture in YEAR and CUBE under the same key, so both
 * shows share the drawings and their order. COVERS gets four other drawings.
 */
#include "samples/bees/Seasons.h"

#include "samples/bees/Drawings.h"
#include "samples/widgets/EBookPictures.h"
#include "samples/writer/Rtf.h"

namespace sample::beebook {

void addSeasons(BeesBook &book)
{
    using Show = EBookSlideImageAttrib;
    Form form = page("Four seasons");
    // A reference that is still filled after CUBE and COVERS have been added, so adding a widget
    // must leave the earlier ones where they are in memory.
    auto &year = form.add<EBookSlideImage>("YEAR", {40, 170, 400, 365}).attrib;
    year.buttons = Show::Thumbnails;
    year.buttonSize = {60, 46};
    year.transition = Show::Slide;
    year.brushFill = true;
    year.brushKey = form.gdi.add(Brush{Wax});
    auto &cube = form.add<EBookSlideImage>("CUBE", {40, 600, 180, 140}).attrib;
    cube.transition = Show::Cube;
    auto &covers = form.add<EBookSlideImage>("COVERS", {240, 600, 200, 140}).attrib;
    covers.transition = Show::Covers;
    covers.buttons = Show::Squares;

    // Indexed by the season itself, so the order here has to follow the values of Spring to
    // Winter, which must be 0 to 3.
    const char *captions[] = {"Spring: the first flight", "Summer: nectar everywhere", "Autumn: the combs are full",
                              "Winter: warm inside"};
    for (const int season : {Spring, Summer, Autumn, Winter}) {
        const int key = drawSeason(form, season);
        year.entries.append(ImageInfo{.key = key,
                                      .fit = ImageInfo::Cut,
                                      .caption = rtf(captions[season], 13, Bark, RtfAlign::Centre),
                                      .captionHeight = 44});
        cube.entries.append(ImageInfo{.key = key, .fit = ImageInfo::Stretched});
    }
    for (const int key : {drawBee(form), drawFlower(form), drawButterfly(form), drawLadybird(form)})
        covers.entries.append(ImageInfo{.key = key});

    // The 4 is plain text and has to change with the number of entries in YEAR.
    form.script.text = R"(
        on YEAR.52(number) { SAID.value = "This is season " & number & " of 4."; }
    )";
    book.add(std::move(form), {"tap YEAR"});
}

} // namespace sample::beebook
