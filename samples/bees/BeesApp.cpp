/*
 * Puts the book together by passing one BeesBook through the functions for the pages. The call of
 * app() comes last, since it packs only what has been added before.
 */
#include "samples/bees/BeesApp.h"

#include "samples/bees/Cover.h"
#include "samples/bees/Harvest.h"
#include "samples/bees/Hive.h"
#include "samples/bees/Lesson.h"
#include "samples/bees/Quiz.h"
#include "samples/bees/Seasons.h"
#include "samples/bees/Story.h"

namespace sample {

App bees()
{
    beebook::BeesBook book;
    // One line for each page, in their order.
    beebook::addCover(book);
    beebook::addStory(book);
    beebook::addHive(book);
    beebook::addSeasons(book);
    beebook::addQuiz(book);
    beebook::addLesson(book);
    beebook::addHarvest(book);
    return book.app();
}

} // namespace sample
