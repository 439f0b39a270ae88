/*
 * Builds a page with a chart of two series and a player for a sound. The sound is made here and
 * goes into the book as a file, which the player finds by name. The script links the button, the
 * player and the line SAID.
 */
#include "samples/bees/Harvest.h"

#include "samples/widgets/EBookMedia.h"
#include "samples/writer/Wav.h"

namespace sample::beebook {

void addHarvest(BeesBook &book)
{
    Form form = page("The harvest");
    form.versions["__Flash"] = 102;
    form.add<EBookText>("JARS", {40, 165, 400, 36}).attrib.rtf = rtf("Jars of honey from two hives", 15, Bark);
    // Each series is its name, followed by pairs of a month and a value.
    form.add<EBookChart>("CHART", {40, 205, 400, 350}).attrib.series = {
        {"Apple tree", "May", 8, "June", 14, "July", 11}, {"Meadow", "May", 5, "June", 12, "July", 16}};
    form.add<EBookMedia>("HUM", {40, 580, 400, 130}).attrib.filePath = "hum.wav";
    addButton(form, "LISTEN", "Listen to the hive", {100, 725, 280, 56});
    form.script.text = R"(
        on LISTEN.click() { HUM.231(); }
        on HUM.1516() { SAID.value = "The bees are content."; }
    )";
    book.addFile("hum.wav", wav(1.5, 230));
    book.add(std::move(form));
}

} // namespace sample::beebook
