#include "samples/bees/BeesApp.h"

#include "samples/bees/Lesson.h"
#include "samples/bees/Story.h"

namespace sample {

App bees()
{
    beebook::BeesBook book;
    // One line for each page, in their order.
    beebook::addStory(book);
    beebook::addLesson(book);
    return book.app();
}

} // namespace sample
