/*
 * Builds two boards, a threaded list of posts with a search and a gallery of photos. Both start
 * with addBoard(), which sets the pager's painted buttons, and then get their own SELECT and
 * columns. A row of the list leads to the form Post; when that closes, a handler reads the title
 * again and changes only this row instead of loading the whole list. Columns are referred to by
 * name, so these strings must match the fields of the SELECT.
 */
#include "samples/intranet/News.h"

#include "samples/stock/StockLists.h"
#include "samples/widgets/Boards.h"
#include "samples/writer/Layout.h"

#include <QBuffer>
#include <QPainter>

namespace sample {

namespace {

// Lines around the middle of a button of that size.
QByteArray buttonImage(QSize size, const QColor &colour, const std::function<void(QPainter &)> &draw)
{
    constexpr int scale = 3;
    QImage image(size * scale, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    // The origin moves to the middle before the scaling, so the callback draws in the button's own
    // units around 0, 0; in the other order the shift would be tripled. A button of 37 by 37
    // becomes an image of 111 by 111 with its middle at 55.5, a half that QRect would drop.
    painter.translate(QRectF(image.rect()).center());
    painter.scale(scale, scale);
    painter.setPen(QPen(colour, 2, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    draw(painter);
    painter.end();
    QBuffer buffer;
    image.save(&buffer, "PNG");
    return buffer.data();
}

QByteArray arrows(int direction, const QList<int> &places)
{
    return buttonImage({places.size() > 1 ? 47 : 37, 37}, QColor::fromRgba(AccentColor), [&](QPainter &painter) {
        // With direction 1 and x 0 the line runs from (-3, -7) by (3, 0) to (-3, 7) and so points
        // right; -1 mirrors it. Each place gets one arrow, and a pair gets a wider button.
        for (int x : places)
            painter.drawPolyline(QPolygon({{x - 3 * direction, -7}, {x + 3 * direction, 0}, {x - 3 * direction, 7}}));
    });
}

QByteArray lens(const QColor &ground)
{
    return buttonImage({60, 25}, Qt::white, [&](QPainter &painter) {
        // The image starts out transparent, so the ground comes first and covers the whole button,
        // from -30 to 30 and from -12.5 to 12.5.
        painter.fillRect(QRectF(-30, -12.5, 60, 25), ground);
        painter.drawEllipse(QPoint(-2, -2), 5, 5);
        painter.drawLine(2, 2, 7, 7);
    });
}

Form boardForm(const QString &title)
{
    return titledForm(title, "INTRANET");
}

WebBoard &addBoard(Form &form, const QString &name, const QRect &rect)
{
    auto &board = form.add<WebBoard>(name, rect);
    WebBoardAttrib &record = board.attrib;
    record.listFlags = BrowseAttrib::StartsWithForm;
    record.numberFont.size = 24;
    record.pagerImages[0] = arrows(-1, {-4, 4});
    record.pagerImages[1] = arrows(-1, {0});
    record.pagerImages[2] = arrows(1, {0});
    record.pagerImages[3] = arrows(1, {-4, 4});
    return board;
}

Form news()
{
    Form form = boardForm("News");
    WebBoard &board = addBoard(form, "NEWS", {0, TitleHeight, 480, 720});
    board.listSqlIndex = form.data.addSelect("POST", {"NO", "TITLE", "WRITER", "VIEWS", "THREAD", "DEPTH"});
    WebBoardAttrib &record = board.attrib;
    addColumn(record, "No.", "POST.NO", 56, "int").flags = BrowseAtom::LoadField;
    addColumn(record, "Title", "POST.TITLE", 254);
    addColumn(record, "Writer", "POST.WRITER", 90);
    addColumn(record, "Views", "POST.VIEWS", 80, "int");
    // Thread and depth are hidden but still have to be columns, as the board is told below to find
    // them by name.
    addColumn(record, "Thread", "POST.THREAD", 60, "int").hidden = true;
    addColumn(record, "Depth", "POST.DEPTH", 60).hidden = true;
    record.columns[0]->alignment = BrowseAtom::Centre;
    record.stripes = record.oneClick = record.growsWithRows = record.search = true;
    record.itemHeight = 110;
    record.headerHeight = 60;
    record.headerFont.style = 1; // bold
    record.formName = "Post";
    record.threadColumn = "THREAD";
    record.depthColumn = "DEPTH";
    record.indentedColumn = "TITLE";
    record.viewsColumn = "VIEWS";
    record.viewsKey = "NO";
    // These are counted from 0: Title and Writer.
    record.searchColumns = {1, 2};
    record.searchFont.size = 27;
    record.searchImage = lens(QColor::fromRgba(AccentColor));
    record.pressedSearchImage = lens(QColor::fromRgba(AccentColor).darker());
    // The handler looks the post up by the NO of the selected row. An empty answer means that the
    // post was deleted, so its row is removed; otherwise only the title is replaced.
    form.script.text = R"(
        on 86(title) { // the post has closed: it may have another title, or be deleted
            var rows;
            var intranet = GetDatabase(0);
            intranet.execute("SELECT TITLE FROM POST WHERE NO = " & NEWS.value(NEWS.374(), "NO"), rows);
            if (rows.count == 0) { NEWS.379(-1, NEWS.374()); } else { NEWS.value(NEWS.374(), "TITLE") = rows.at(0, 0); }
        }
    )";
    return form;
}

Form photos(const QString &server)
{
    Form form = boardForm("Photos");
    WebBoard &board = addBoard(form, "PHOTOS", {10, TitleHeight + 10, 460, 660});
    // The alias lets the full address take the place of the bare name: server S and file a.png
    // give S/photos/a.png, which the picture column then uses.
    board.listSqlIndex =
        form.data.add("ALL", "SELECT NO, '" + server + "/photos/' || FILE AS FILE, CAPTION FROM PHOTO");
    WebBoardAttrib &record = board.attrib;
    for (const char *field : {"NO", "FILE", "CAPTION"})
        record.addColumn("PHOTO", field);
    record.header = false;
    record.gallery = true;
    record.rowsOnPage = 6;
    record.pictureColumn = "FILE";
    record.captionColumn = "CAPTION";
    record.pictureSize = {220, 190};
    return form;
}

} // namespace

void offerNews(App &app)
{
    app.offer("News", news(), {"press Title", "close"});
}

void offerPhotos(App &app, const QString &server)
{
    app.offer("Photos", photos(server));
}

} // namespace sample
