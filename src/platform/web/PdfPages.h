#pragma once

#include <QPdfDocument>

namespace plat {

// A PDF file as a page of pictures, since the engine's own viewer stays blank. The page asks for each picture when it
// comes near the screen, so that a long document opens at once.
class PdfPages
{
public:
    static constexpr char Message[] = "sheet of the document"; // its body is the sheet's number

    static std::unique_ptr<PdfPages> open(const QString &path); // nullptr: it is no PDF that can be read
    QString html() const;
    QString scriptFor(int sheet, int width); // shows that sheet, drawn so many pixels wide

private:
    QPdfDocument m_document;
};

} // namespace plat
