#include "samples/bees/BeesApp.h"

#include "samples/bees/Lesson.h"

namespace sample {

App bees()
{
    beebook::BeesBook book;
    // One line for each page, in their order.
    beebook::addLesson(book);
    return book.app();
}

} // namespace sample
