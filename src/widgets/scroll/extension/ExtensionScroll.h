#pragma once

#include "engine/roles/StructDataWidgets.h"
#include "widgets/scroll/Scrollable.h"
#include "widgets/scroll/records/BlockLoader.h"

#include <QImage>

class ExtensionScrollAttrib;

// A scroll whose rows are items in one of four arrangements. In the two tables a line holds `allColumn` of them.
class ExtensionScroll : public Scrollable, public StructDataRows
{
    STORED_CLASS(ExtensionScroll, Scrollable)
public:
    enum Arrangement { Table, GrowingTable, WrapPanel, Strip };

    ExtensionScrollAttrib *record() const;
    Arrangement arrangement() const;
    bool isTable() const { return arrangement() == Table || arrangement() == GrowingTable; }

    // ExtensionScroll.cpp: the template, and how many items show

    void entWineBindatom(bool force) override;
    int findColumn(const QString &properVar) const override; // drawn widgets too
    CAtom *getAtomAtRowIndex(int row, int slot, int column) override;
    int getCurrentColumn() const override;
    bool isReadOnly() const override;

    int lineCount() const override; // in the wrap panel and the strip: the items
    bool hasItem(int row) const override { return row < m_rows.size(); }
    bool isBlank(int row) const; // the row's item shows nothing but the background

    // ExtensionScrollView.cpp: the views, the selection and drags

    void initControl() override;
    void drawItem() override;
    void setSelectedIndex(int row) override;
    void showBackgroundColor() override;
    RowItem *makeItem() override;
    void layoutBegins() override;
    void dragBegan(plat::ScrollView &view) override;
    void scrolled(plat::ScrollView &view) override;
    void dragEnded(plat::ScrollView &view, bool rollsOn) override;
    void rollingEnded(plat::ScrollView &view) override;

    int callMagHandler(CAtom *atom, int eventId, int parameter) override;
    // Whether a widget has told of a row's click by itself since the last call.
    bool takeToldClick() { return std::exchange(m_bHasToldClick, false); }
    const QImage &backgroundImage(int row) const
    {
        return row == m_nRowSel && !m_checkImage.isNull() ? m_checkImage : m_unCheckImage;
    }
    bool isMarked(int row) const; // the row's line has the selection's colour
    bool isMorePosition() const;  // the user has scrolled to the end
    void movePrevPageScrollPosition() { movePage(-1); }
    void moveNextPageScrollPosition() { movePage(1); }

    // ExtensionScrollSizes.cpp: the room that texts take

    double lineHeight(int line) const override;
    double itemWidth(int row) const; // in the wrap panel and the strip
    void fitInputToItem(int row);    // in the wrap panel and the strip: the input takes what its item gains or loses
    // Also moves the widgets of the row that are bound to the column's input, by what is new of its growth.
    void setMaxHeight(double height, int row, int column, bool isDiff) override;
    void setInputWidth(int row, double width) override;
    void setBoundsStatusAtomStatus(CAtom *atom, int left, int top, int width, int height) override;

    // ExtensionScrollRecords.cpp: where the rows come from

    int loadRecord(int operation) override; // loads the first block
    bool moreLoadRecord();                  // false: no rows are left
    void loadRest() override;
    bool setExcelValue(const QList<QStringList> &rows, int currentIndex, bool isAttach) override;
    void closeAtom() override;
    bool isLocalDBType() const override { return m_blocks.isLocalDBType(); }
    void setFillQueryMode() override;
    void clearContentOfStructData() override;
    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;

    // ExtensionScrollScript.cpp: rows that come and go, and scripts

    void addScrollRow(int row) override;
    bool insertRowWithIndex(int row); // -1: behind the built rows, as for deleteRowWithIndex()
    bool deleteRowWithIndex(int row) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setPropertyAllRow(CAtom *atom, int propertyId, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult actionAllRow(CAtom *atom, int propertyId, const CVarArrayX &args, VariantX &value) override;

protected:
    int bufferRows() const override;
    void clearAttrib() override;
    bool takesFocusFrom(const CAtom &input, const CAtom *asker) const override;
    ScriptResult get_ScrollProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult set_ScrollProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    RowTemplate::Order columnOrder() const override { return RowTemplate::AsListed; }
    void reloadData() override { reloadAfter(Cause::Other); }
    void refreshScrollAtRowIndex(int row) override;

private:
    // The number of lines depends on the cause of the last reload.
    enum class Cause { Other, AddedRow, DeletedRow, TotalRowCount };

    // What has filled the scroll since it was cleared
    enum Source { Record = 1, Query = 2, Service = 4 };

    // What the template's inputs that fit their text mean for the items.
    struct AutoSize
    {
        bool growsDown = false;   // one of the inputs has several lines
        int column = 0;           // of the last such input; 0: there is none
        double margin = 0;        // to the right of the last such input
        bool isOnlyInput = false; // all else that shows is bound to such inputs
    };

    void reloadAfter(Cause cause);
    int getCellRowCount(int items) const;
    int getLastRowIndex() const;
    int tileCount() const;
    void removeEmptyRowFromLastIndex();

    void makeTable();
    void makeTiles();
    double pageWidth() const;
    int correctionWidth() const;
    double tableContentWidth() const;
    void setScrollEnabledOfTableView(); // after a load
    void movePage(int direction);

    void findAutoSizeInputs();
    void growTo(double height);

    void loadMoreOfExtensionScroll(); // soon, if the scroll stands at its end
    void stopAnimatingFooter();
    void endLoadingMore();
    bool isSummed() const; // a formula of the form adds up one of the scroll's columns
    void takeBlock(const VxDataTable &block, int start);
    void workOutColumns(int first); // in the rows from `first` on
    void copyDataTableToScrollData(const VxDataTable &table, int start);
    void setStructMode();

    void addScrollData(int row); // makes new rows up to that one
    void setScrollValue(const CVarArrayX &args, const VariantX &value);
    bool namesCell(const CVarArrayX &args) const;
    int getColumnIndexFromFieldName(const QString &name) const; // from 0; -1: none
    int itemsOfAllLines() const;
    void checkValidRow(int row, int column);

    QFlags<Source> m_sources;
    bool m_bIsClearStructData = false; // a service has cleared the scroll since the last drawing
    BlockLoader m_blocks{*this};
    bool m_bIsLoadingMore = false;
    int m_nContentMarks = 0; // the rows up to the last in which a script met a value

    Cause m_cause = Cause::Other;
    bool m_bHasToldClick = false;
    AutoSize m_autoSize;
    double m_dVisibleHeight = 0;         // as designed, as far as the page has room
    std::optional<double> m_grownHeight; // the height that the form and the bound widgets know
    bool m_bTableScrolls = true;
    QPointF m_previousTrans; // of the running drag
    QImage m_checkImage;
    QImage m_unCheckImage;
};
