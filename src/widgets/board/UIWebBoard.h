#pragma once

#include "widgets/list/report/UIReportBrowse.h"

class GalleryControl;
class WebBoardAttrib;

// The grid of a board: a report list with indented replies and pictures, or a gallery under its header.
class UIWebBoard : public UIReportBrowse
{
public:
    UIWebBoard(const Browse &board, UIReportBrowseDelegate &delegate); // the board has its record

    static bool hasPictures(const Browse &board); // one of the shown rows names one
    double contentHeight();                       // of the header and all rows

    void layout() override;
    int rowCount(plat::Table &rows) override;

protected:
    void fillCell(UIReportBrowseTableCell &cell, int row, bool isFixed) override;
    void fillLabel(plat::Label &label, int row, int column) override;

private:
    const WebBoardAttrib &attrib() const;
    int columnOfField(const QString &field) const; // -1: none
    int pictureColumn() const;                     // -1: no cell shows a picture
    void fillGallery();

    GalleryControl *m_pGallery = nullptr; // belongs to this view
    bool m_bHasPictures = false;
};
