// What scripts do with the widget in one row: "NAME"[row].

#include "engine/roles/RecordFile.h"
#include "engine/script/objects/ImageServer.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/RecordClasses.h"
#include "engine/widget/bases/Touch.h"
#include "engine/widget/formula/FormulaRun.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/scroll/ScrollAttrib.h"
#include "widgets/scroll/Scrollable.h"
#include "widgets/scroll/view/RowLayout.h"

namespace {

constexpr int AllRows = -1;

bool isValue(int propertyId)
{
    return propertyId == 0 || propertyId == MemberId::Value;
}

} // namespace

// Methods

bool Scrollable::isBindAtomAction(int propertyId) const
{
    constexpr int ignored[] = {297, 299};
    return propertyId == MemberId::RunFormulas || propertyId == MemberId::Focus || propertyId == MemberId::OpenPopup ||
           std::ranges::count(ignored, propertyId) > 0;
}

void Scrollable::bindAtomAction(const QString &properVar, int row, int propertyId, VariantX &value)
{
    runCellAction(properVar, row, propertyId, value);
}

ScriptResult Scrollable::runCellAction(const QString &properVar, int row, int propertyId, VariantX &value)
{
    if (propertyId == MemberId::OpenPopup) {
        CAtom *widget = findAtomInScrollTableAtomList(properVar, row);
        if (!widget)
            return ScriptResult::NoRecord;
        widget->action(propertyId, {}, value);
    } else if (propertyId == MemberId::Focus) {
        focusCell(properVar, row);
    } else if (propertyId == MemberId::RunFormulas) {
        if (auto *field = dynamic_cast<Touch *>(findAtom(properVar, row))) {
            field->onRunOperate(FormulaRun::InThisRow);
            value.setValueWithInt(0);
        }
    }
    return ScriptResult::Done;
}

void Scrollable::focusCell(const QString &properVar, int row)
{
    if (!record() || !m_rows.at(row))
        return;
    m_nPageStart = qBound(0, record()->allRow() - qMax(record()->pageRow(), 0), row);
    setSelectedIndex(row);
    m_calls.after(0.05, [this, properVar, id = m_rows.idAt(row)] { // the row has its widgets by then
        if (CAtom *widget = findAtomInScrollTableAtomList(properVar, m_rows.find(id)))
            widget->becomeFirstResponder();
    });
    if (layout())
        layout()->showRow(row);
}

// Reading

void Scrollable::getCellProperty(const QString &properVar, int row, int propertyId, VariantX &value)
{
    const int column = findColumn(properVar) + 1;
    const bool standsInRecord = column > 0 && !m_columns.at(column)->isField;
    if (!isValue(propertyId) || standsInRecord) {
        if (CAtom *widget = findAtom(properVar, qMax(row, 0)))
            widget->getProperty(isValue(propertyId) ? int(MemberId::Value) : propertyId, {}, value);
        return;
    }
    const bool isFile = loadFile(qMax(row, 0), column);
    const QByteArray bytes = isFile ? getImageData(qMax(row, 0), column, properVar, "") : QByteArray();
    if (bytes.isEmpty()) { // a text may say where the file is
        const bool isText = !isFile || m_columns.at(column)->record->isCharType();
        setReturnValue(column, isText ? getContent(properVar, row, true) : "", value);
        return;
    }
    const auto picture = std::make_shared<ImageServer>();
    picture->setLongBinary(bytes);
    value.setValueWithCObjectX(picture);
}

void Scrollable::setReturnValue(int column, const QString &text, VariantX &value) const
{
    const RowTemplate::Column *found = m_columns.at(column);
    if (const auto *field = found ? dynamic_cast<const Land *>(found->widget.get()) : nullptr)
        field->setReturnValue(text, value);
    else
        value.setValueWithString(text);
}

// Writing

void Scrollable::cellPropertyChange(const QString &properVar, int row, int propertyId, const VariantX &value)
{
    if (row >= m_rows.size())
        addScrollRow(row);
    if (isValue(propertyId)) {
        setCellValue(properVar, row, value);
        return;
    }
    const int column = m_columns.columnOf(properVar);
    if (column == 0 || !record())
        return;
    if (row != AllRows)
        setCellProperty(row, column, propertyId, value);
    for (int each = 0, count = wantedRows(); row == AllRows && each < count; ++each)
        setCellProperty(each, column, propertyId, value);
    m_nEffectiveRow = m_rows.checkScrollFlag();
    if (isReadOnly())
        m_nBuiltContent = m_nEffectiveRow;
}

void Scrollable::setCellValue(const QString &properVar, int row, const VariantX &value)
{
    const int column = findColumn(properVar) + 1;
    if (column == 0)
        return;
    const CAtom *widget = m_columns.at(column)->widget.get();
    if (dynamic_cast<const RecordFileOwner *>(widget) && !isA(widget, AtomKind::Scan)) {
        if (CAtom *cell = widgetOfCell(row, column)) // the widget knows what names a file
            cell->setProperty(MemberId::Value, {}, value);
    } else if (!isA(widget, AtomKind::Scan)) {
        setData(value.toStringX(), row, column, true);
        VariantX unused;
        runCellAction(properVar, row, MemberId::RunFormulas, unused);
    } else if (value.type() == VariantX::EngineObject) {
        const auto *picture = value.objectAs<ImageServer>();
        setImageData(picture ? picture->getLongBinary() : QByteArray(), row, column, false);
    } else if (StringLib::isUrlString(value.toStringX())) {
        setData(value.toStringX(), row, column, true); // the picture is fetched when the row shows
    } else {
        requestImageDataWithUrl(value.toStringX(), row, column);
    }
}

void Scrollable::setCellProperty(int row, int column, int propertyId, const VariantX &value)
{
    if (ScrollRow *values = m_rows.at(row))
        values->markPrepared();
    setOwnProperty(row, column, propertyId, {}, value);
}

// The cell gets a record of its own, and its widget changes that one.
void Scrollable::setOwnProperty(int row, int column, int propertyId, const CVarArrayX &args, const VariantX &value)
{
    ScrollRow *values = m_rows.at(row);
    if (!values)
        return;
    if (!values->extras[column].record)
        values->extras[column].record = RecordClasses::copyForCell(*m_columns.at(column)->record);
    CAtom *widget = widgetOfCell(row, column);
    if (!widget)
        return;
    const qint64 id = values->id;
    const VxRectangle before = widget->getOriginalRectangleForBoundsStatus();
    widget->setProperty(propertyId, args, value);
    if (m_rows.idAt(row) == id && widget->getOriginalRectangleForBoundsStatus() != before)
        m_rows.at(row)->extras[column].rect = widget->getOriginalRectangleForBoundsStatus();
    refreshScrollAtRowIndex(row);
}
