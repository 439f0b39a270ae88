#include "samples/bees/BeesApp.h"

#include "samples/writer/Book.h"

namespace sample {

App bees()
{
    Book book;
    QStringList steps;
    // One line for each page, in their order.
    return App(book.package("bees", "A year with the bees"), steps);
}

} // namespace sample
