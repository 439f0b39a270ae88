/*
 * Turns a PDF into an HTML page of blank sheets and draws single sheets as PNG pictures on demand.
 * The page's script posts a sheet's number under Message once the sheet is within a screen's
 * length of the view, and empties the sheet again when it is farther off. scriptFor() makes the
 * script that fills it. The number is the PDF's page index from 0, and also the id of the sheet's
 * div.
 */
#include "platform/web/PdfPages.h"

#include <QBuffer>
#include <QImage>

namespace plat {

std::unique_ptr<PdfPages> PdfPages::open(const QString &path)
{
    auto pages = std::make_unique<PdfPages>();
    return pages->m_document.load(path) == QPdfDocument::Error::None ? std::move(pages) : nullptr;
}

QString PdfPages::html() const
{
    QString page = "<!doctype html><style>html { background: #d9dbe0 } body { margin: 8px }"
                   "div { margin-bottom: 8px; background: white; box-shadow: 0 1px 3px #0005 }"
                   "img { display: block; width: 100%; height: 100% }</style><body>";
    for (int i = 0; i < m_document.pageCount(); ++i) {
        const QSizeF size = m_document.pagePointSize(i);
        // The shape is known before there is any picture, so a blank sheet already has its full
        // height and scrolling does not jump when pictures come and go.
        page += QString("<div id=%1 style='aspect-ratio: %2 / %3'></div>").arg(i).arg(size.width()).arg(size.height());
    }
    return page + QString(R"(<script>
        const watcher = new IntersectionObserver(changes => changes.forEach(({target, isIntersecting}) => {
            if (isIntersecting)
                webkit.messageHandlers["%1"].postMessage(Number(target.id));
            else
                target.replaceChildren();
        }), {rootMargin: "100%"});
        document.querySelectorAll("div").forEach(sheet => watcher.observe(sheet));
        </script>)")
                      .arg(Message);
}

QString PdfPages::scriptFor(int sheet, int width)
{
    constexpr int highest = 8000;
    // At width 800, a page of 600 by 1200 points becomes 800 by 1600. One of 600 by 12000 meets
    // the height limit first and becomes 400 by 8000.
    const QSize size = m_document.pagePointSize(sheet).scaled(width, highest, Qt::KeepAspectRatio).toSize();
    QBuffer png;
    if (!size.isEmpty())
        m_document.render(sheet, size).save(&png, "PNG");
    // Decoded later, the sheet might stay out of the picture that the engine paints.
    return QString("document.getElementById('%1').innerHTML = '<img decoding=sync src=data:image/png;base64,%2>'; 0")
        .arg(sheet)
        .arg(QString::fromLatin1(png.data().toBase64()));
}

} // namespace plat
