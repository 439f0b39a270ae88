#pragma once

#include "samples/widgets/Lists.h"

// Describes the widgets of src/widgets/board/.
namespace sample {

struct WebBoardAttrib : BrowseAttrib
{
    WebBoardAttrib() { id = 343; }

    int rowsOnPage = 10;
    int pagesInGroup = 5;
    bool header = true;
    bool pager = true;
    bool stripes = false;
    bool oneClick = false;
    bool clearBack = false;
    bool growsWithRows = false;
    bool wraps = false;
    int headerHeight = 0; // percent more than the text needs
    Font numberFont;
    int numberColor = argb(110, 110, 115);
    QByteArray pagerImages[4]; // first, previous, next, last

    // Names of columns
    QString primaryColumn, threadColumn, depthColumn, indentedColumn;
    QString pictureColumn, captionColumn;
    QString viewsColumn, viewsKey;
    QSize pictureSize{0, 0};
    bool gallery = false;

    bool search = false;
    Font searchFont;
    int searchColor = argb(0, 0, 0);
    QByteArray searchImage, pressedSearchImage;
    QVariantList searchColumns; // their numbers

protected:
    void fields(Archive &archive) const override;
};

struct WebBoard : ListWidget<WebBoardAttrib>
{
    WebBoard() : ListWidget(313) {}
};

WidgetList boardWidgets(); // one of each kind

} // namespace sample
