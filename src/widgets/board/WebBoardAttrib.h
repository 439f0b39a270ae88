#pragma once

#include "foundation/containers/CUIntArray.h"
#include "widgets/list/base/BrowseAttrib.h"

// The pictures of the pager's buttons.
struct CPagerImageInfo
{
    void serialize(CArchiveX &archive);

    QString fileFirst, filePrev, fileNext, fileLast;
    QByteArray imageFirst, imagePrev, imageNext, imageLast;
};

// The pictures of the search button, and the columns that can be searched.
struct CBoardSearchInfo
{
    void serialize(CArchiveX &archive);

    QString buttonFile, rolloverFile;
    QByteArray imageButton, imageRollover;
    CUIntArray iaSearchItem; // -1: none
};

// The record of a board: its pages, threads, pictures, view count and search bar. An "item" is the name of a column.
class WebBoardAttrib : public BrowseAttrib
{
    STORED_CLASS(WebBoardAttrib, BrowseAttrib)
public:
    void serialize(CArchiveX &archive) override;

    bool showHeader() const { return m_bShowHeader; }
    int rowHeight() const { return m_nRowHeight; }        // percent by which the header is higher than its text
    bool showSeparate() const { return m_bShowSeparate; } // stripes
    bool transparent() const { return m_bTransparent; }
    bool autoSizeble() const { return m_bAutoSizeble; } // the board is as high as its rows
    bool autoWrap() const { return m_bAutoWrap; }
    bool oneClick() const { return m_bOneClick; } // true: a tap opens a post; false: a double tap

    // Pages
    bool showPager() const { return m_bShowPager; }
    int visibleRow() const { return m_nVisibleRow; } // rows on a page
    int pageUnit() const { return m_nPageUnit; }     // numbers in the pager
    const Font &pageNumFont() const { return m_fontPageNum; }
    Color pageNumColor() const { return m_clrPageNum; }
    const CPagerImageInfo &pPagerImageInfo() const { return m_pagerImageInfo; }

    // Order and threads
    const QString &primaryItem() const { return m_strPrimaryItem; }
    const QString &replyItem() const { return m_strReplyItem; }       // holds the key of the thread
    const QString &replyFilter() const { return m_strReplyFilter; }   // holds a text that is longer in deeper replies
    const QString &replyContent() const { return m_strReplyContent; } // the field that is indented

    // Pictures
    const QString &pictureItem() const { return m_strPictureItem; }
    const QString &pictureText() const { return m_strPictureText; }
    int pictureWidth() const { return m_nPictureWidth; }
    int pictureHeight() const { return m_nPictureHeight; }
    bool isGalleryMode() const;

    // View count
    const QString &referenceItem() const { return m_strReferenceItem; }
    const QString &referenceWhere() const { return m_strReferenceWhere; } // names of columns or widgets, with commas

    // Search bar
    bool showSearch() const { return m_bShowSearch; }
    const Font &searchFont() const { return m_fontSearch; }
    Color searchColor() const { return m_clrSearch; }
    const CBoardSearchInfo &pBoardSearchInfo() const { return m_boardSearchInfo; }

private:
    void readLook(CArchiveX &archive);
    void initDefaultColumnTracking();

    int m_nVisibleRow = 0;
    int m_nPageUnit = 0;
    bool m_bShowHeader = false;
    bool m_bShowPager = false;
    bool m_bShowSeparate = false;
    bool m_bOneClick = false;
    bool m_bTransparent = false;
    bool m_bAutoSizeble = false;
    QString m_strPrimaryItem;
    QString m_strReplyItem;
    QString m_strReplyFilter;
    QString m_strReplyContent;
    QString m_strPictureItem;
    int m_nPictureWidth = 0;
    int m_nPictureHeight = 0;
    int m_nPictureType = 0;
    QString m_strPictureText;
    int m_nRowHeight = 0;
    Font m_fontPageNum;
    Color m_clrPageNum;
    bool m_bAutoWrap = false;
    QString m_strReferenceItem;
    QString m_strReferenceWhere;
    bool m_bShowSearch = false;
    Font m_fontSearch;
    Color m_clrSearch;
    CObArray m_oaBoardCondition;
    CPagerImageInfo m_pagerImageInfo;
    CObArray m_oaBoardBoundsStatus;
    CObArray m_oaColumParameter;
    CUIntArray m_iaColumnTracking;
    CBoardSearchInfo m_boardSearchInfo;
};
