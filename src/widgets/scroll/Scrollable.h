#pragma once

#include "engine/roles/OpenInput.h"
#include "engine/roles/RowFiles.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Virtual.h"
#include "widgets/scroll/records/RowSaver.h"
#include "widgets/scroll/rows/CellImages.h"
#include "widgets/scroll/rows/RowBuffer.h"
#include "widgets/scroll/rows/RowTemplate.h"
#include "widgets/scroll/view/RowItem.h"

class RowLayout;
class ScrollAttrib;

// The row scroll: a table whose rows repeat the widgets that are bound to it. Its rectangle is that of one row. The values
// stand in its row buffer, not in the widgets. Rows count from 0, and columns from 1 except in findColumn().
class Scrollable : public Virtual, public RowScroll, public RowFiles, public OpenInput
{
    STORED_CLASS(Scrollable, Virtual)
public:
    ~Scrollable() override;

    ScrollAttrib *record() const;
    RowBuffer &rows() { return m_rows; }
    const RowTemplate &columns() const { return m_columns; }
    RowLayout *layout() const; // nullptr: the scroll has no view

    // Scrollable.cpp: start and end, the rows and their widgets

    void serialize(CArchiveX &archive) override;
    void setRunmode() override;
    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    void closeAtom() override;
    RowScroll *asRowScroll() override { return this; }

    void initScrollRelationInfo() override;
    QList<CAtom *> getScrollBindedAtom() const override { return m_columns.widgets(); }
    QList<CAtom *> getRelationFieldsAtoms() const override;
    QList<CAtom *> getLoadFieldAtomListAtScrollBinded() const override;
    QString getRelationFieldValue(CAtom *atom) const override;
    int findColumn(const QString &properVar) const override;
    CAtom *findAtom(const QString &properVar, int row) override;
    CAtom *findAtomInScrollTableAtomList(const QString &properVar, int row); // nullptr: the row is not on the screen
    using CAtom::findAtom;

    int builtContent() const override { return m_nBuiltContent; }
    void setBuiltContent(int count) { m_nBuiltContent = count; }
    int getRealRowCount() const override;
    virtual int getPageRowCount() const;
    int getColumnCount() const override;
    bool isExpandScroll() const override;
    virtual bool isReadOnly() const { return false; }
    QString getSaveFlag(int row) const override;
    qint64 idOfRow(int row) const override { return m_rows.idAt(row); }
    int rowOfId(qint64 id) const override { return m_rows.find(id); }
    bool hasOtherOwner() const override { return m_owner != ownerKey(); }
    std::function<void()> beginNextRecord() override;
    QHash<QString, double> *unseenParts() override { return m_bIsPartial ? &m_unseenParts : nullptr; }
    void takeOwner() { m_owner = ownerKey(); } // the database has the rows under its present key
    void addScrollRow(int row) override;
    virtual bool deleteRowWithIndex(int row);

    // records/ScrollableRecords.cpp: the detail table of the form's record

    bool isLoadField() const override;
    bool canSave() const override;
    int loadRecord(int operation) override; // 1: with rows, 0: without, -1: all stays as it is
    int findRows();
    bool setExcelValue(const QList<QStringList> &rows, int currentIndex, bool isAttach) override;
    int saveOrDelete(SqlKind kind, int tableIndex) override;
    void finishInput() override; // in the rows that show
    void saveFinished(SaveOutcome outcome) override;
    QString getContentScrollIndex(int row) const override; // the serial under which the database knows the row
    QString storedKey(int row, const QString &properVar) const override;
    int getValidRowCount() const;                   // the rows that have all required values
    bool isPartial() const { return m_bIsPartial; } // the record may have rows that were not loaded
    void setPartial() { m_bIsPartial = true; }      // until the next load
    virtual void loadRest() {}                      // loads the rows that come in blocks
    // Of all rows of the record; 0: it has none. No value: nobody has answered.
    std::optional<int> lastStoredSerial() const;
    const QString &filterWhere() const { return m_strFilterWhere; }

    // ScrollableScript.cpp

    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

    // ScrollableCells.cpp: values and pictures

    QString getColumnContentString(const QString &properVar, bool includePrefix) const override;
    QString getData(int row, const QString &properVar, bool includePrefix) const override;
    QString getDataAtColumn(int row, int column, bool includePrefix) const override; // column 0: the flag
    QString getContent(const QString &properVar, int row, bool includePrefix) const;
    void setData(const QString &text, int row, int column, bool changeFlag) override;
    void setContentString(const QString &text, const QString &properVar, int row) override;
    using CAtom::setContentString;
    void addCheckBoxStatus(bool checked, int row, const QString &properVar) override;
    bool findCheckBoxStatus(int row, const QString &properVar) const override;
    void content_RunOperate(CAtom *atom, const AtomMap &varMap, const QString &rowIndex, bool isDBConn) override;

    QByteArray getImageData(int row, int column, const QString &properVar, const QString &urlRequest) override;
    using CAtom::getImageData;
    bool setImageData(const QByteArray &bytes, int row, int column, bool isLoad) override;
    void setImageDataForScanCharType(const QByteArray &bytes, const QString &properVar, int row) override;
    CellFile *cellFile(int row, int column) override;
    void requestImageDataWithUrl(const QString &text, int row, int column); // an address, or a path in the app
    void clearImageContent();
    bool loadFile(int row, int column); // of a row that may not have been on the screen; false: the column has none

    // ScrollableProperties.cpp: what scripts do with a single cell

    bool isBindAtomAction(int propertyId) const override;
    void bindAtomAction(const QString &properVar, int row, int propertyId, VariantX &value) override;
    ScriptResult runCellAction(const QString &properVar, int row, int propertyId, VariantX &value); // with its answer
    void getCellProperty(const QString &properVar, int row, int propertyId, VariantX &value) override;
    void setCellPropertyMode() override { m_bIsCellProperty = true; }
    void cellPropertyChange(const QString &properVar, int row, int propertyId, const VariantX &value) override;

    // ScrollableView.cpp: the table, the selection and the events

    void initControl() override;
    void drawItem() override;
    void refreshCell(CAtom *atom) override;
    int getSelectedIndex() const override { return m_nRowSel; }
    void setSelectedIndex(int row) override { m_nRowSel = row; }
    void showBackgroundColor() override;
    int scrollPageStart() const override { return m_nPageStart; }
    CAtom *getNextRowFocusAtom(bool keepSelection, CAtom *atom) override;
    int callMagHandler(CAtom *atom, int eventId, int parameter) override;

    // What the layout and the items ask and tell
    virtual int lineCount() const;
    virtual double lineHeight(int line) const;
    virtual RowItem::Options itemOptions() const { return {}; }
    virtual RowItem *makeItem() { return new RowItem(*this); } // for the caller to own
    virtual bool hasItem(int /*row*/) const { return true; }   // false: the row's place in the line stays empty
    virtual void layoutBegins() {}                             // before the layout counts and measures
    int markedRow() const { return m_nMarkedRow; }             // has the selection's background
    bool wasTouched() const { return m_bIsTouched; }
    void setIsTouched(bool touched) { m_bIsTouched = touched; }
    void doProcessManagerForClick(CAtom *atom = nullptr); // clicks the selected row; nullptr: in the scroll's own name
    virtual void dragBegan(plat::ScrollView &) {}
    virtual void scrolled(plat::ScrollView &) {}
    virtual void dragEnded(plat::ScrollView &view, bool rollsOn);
    virtual void rollingEnded(plat::ScrollView &); // also after a drag that ends at rest
    void releaseForm();                            // on a tablet a touch in a row holds the form still

protected:
    static constexpr int AllRow = 439; // the id of the script property

    struct Write
    {
        bool changeFlag = true;
        bool isDBConn = false;   // an existing value stays, and a new one is no change
        bool isInvalid = false;  // the cell is emptied instead
        bool isComputed = false; // a computed value alone makes no new row worth saving
    };

    void prepareRows(); // the first rows and the columns, once
    virtual RowTemplate::Order columnOrder() const { return RowTemplate::ByOrderNumber; }
    int wantedRows() const;
    virtual int bufferRows() const { return wantedRows(); } // the serial up to which new rows are made
    void startRows();             // only new ones, and no deleted ones. The records of cells stay in their places
    virtual void clearAttrib() {} // forgets the records of cells
    bool makeDataBuffer(int row); // makes a row there; -1: the rows that are missing at the end
    void endEdit();               // call it before rows come, go or move; events may do anything
    void runFormulas(int param);  // of all that reads the scroll's columns; a FormulaRun::Param
    bool writeCell(QString text, int row, int column, const Write &how);         // false: there is no such cell
    void setReturnValue(int column, const QString &text, VariantX &value) const; // as the column's type wants it

    CAtom *widgetOfCell(int row, int column);
    void setOwnProperty(int row, int column, int propertyId, const CVarArrayX &args, const VariantX &value);
    virtual bool takesFocusFrom(const CAtom & /*input*/, const CAtom * /*asker*/) const { return true; }

    virtual ScriptResult get_ScrollProperty(int id, const CVarArrayX &args, VariantX &value);
    virtual ScriptResult set_ScrollProperty(int id, const CVarArrayX &args, const VariantX &value);
    int rowArgument(const CVarArrayX &args) const; // without one, the selected row

    double visibleHeight() const;
    bool keepsNewRows(int foundRows);
    virtual void reloadData();
    virtual void refreshScrollAtRowIndex(int row);
    virtual void doScrollToRowAtIndexPath(); // the events of the first and the last line

    RowBuffer m_rows;
    RowTemplate m_columns;
    CellImages m_images{*this};
    RowSaver m_saver{*this};
    int m_nBuiltContent = 0;
    int m_nEffectiveRow = 0; // how many rows a read-only scroll shows
    int m_nRowSel = -1;
    int m_nMarkedRow = -1;
    int m_nPageStart = 0;
    bool m_bIsPartial = false;
    bool m_bIsCellProperty = false; // a script has set a cell's property

private:
    CAtom *getRelationAtom(const CAtom &field) const;
    QStringList ownerKey() const;
    ScrollRow *paddedRow(int row, int column); // nullptr: there is no such cell
    void countBuiltRow(int row, const RowTemplate::Column &column, const QString &text);
    void fetchImage(int row, int column);
    void setImageDataForScanBlobType(const QByteArray &bytes, int row, int column);
    void focusCell(const QString &properVar, int row);
    void focusUnseenRow(int row);
    void setCellValue(const QString &properVar, int row, const VariantX &value);
    void setCellProperty(int row, int column, int propertyId, const VariantX &value);
    void addMissingRows();
    void initScrollData(const VxDataTable &table);
    ScriptResult get_FieldProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_ScrollAction(int id, const CVarArrayX &args, VariantX &value);
    int rowOrSelected(int scriptRow) const;
    ScriptResult checkRowArgument(const CVarArrayX &args) const;

    static const ScriptMember<Scrollable> s_members[];
    static const ScriptAction<Scrollable> s_actions[];
    QString m_strFilterWhere = "";
    QHash<QString, double> m_unseenParts;
    QStringList m_owner;               // the key of the record whose rows were loaded or saved; empty: none
    CObArray m_poaRelationFieldsAtoms; // hidden fields of the rows' table, which repeat values of the form
    bool m_bIsPrepared = false;
    bool m_bIsTouched = false;
};
