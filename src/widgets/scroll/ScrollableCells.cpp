// The values and pictures in the cells of a scroll.

#include "engine/data/DBMaster.h"
#include "engine/document/page/AtomMap.h"
#include "engine/roles/RecordFile.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/formula/Calculate.h"
#include "foundation/io/Base64.h"
#include "foundation/text/DateLib.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/drawing/Drawing.h"
#include "widgets/input/text/InputAttrib.h"
#include "widgets/scroll/ScrollAttrib.h"
#include "widgets/scroll/Scrollable.h"

#include <QFile>

namespace {

QByteArray pictureOfBase64(const QString &text)
{
    const QByteArray bytes =
        StringLib::isBase64String(text) ? Base64::dataWithBase64String(text.trimmed()) : QByteArray();
    return plat::decoded(bytes).isNull() ? QByteArray() : bytes;
}

} // namespace

// Reading

QString Scrollable::getColumnContentString(const QString &properVar, bool includePrefix) const
{
    if (properVar == getProperVar())
        return getDataAtColumn(0, 1, false);
    for (const CAtom *field : getRelationFieldsAtoms()) {
        if (field->getProperVar() == properVar)
            return getDBMaster() ? getDBMaster()->getFieldValue(field->getFieldIndex(), includePrefix) : "";
    }
    const int column = findColumn(properVar) + 1;
    return column > 0 ? getDataAtColumn(m_nRowSel, column, false) : "";
}

QString Scrollable::getData(int row, const QString &properVar, bool includePrefix) const
{
    if (!properVar.isEmpty() && properVar == getProperVar() && m_rows.at(row))
        return RowFlag{m_rows.at(row)->real.letter, getContentScrollIndex(row)}.text(); // conditions find rows by this
    return properVar.isEmpty() ? "" : getDataAtColumn(row, findColumn(properVar) + 1, includePrefix);
}

QString Scrollable::getDataAtColumn(int row, int column, bool includePrefix) const
{
    const ScrollRow *values = m_rows.at(row);
    if (!values)
        return "";
    if (column == 0)
        return values->shown.text();
    const QString text = values->text(column);
    const RowTemplate::Column *found = includePrefix ? nullptr : m_columns.at(column);
    if (!found || found->prefix.isEmpty())
        return text;
    const int field = found->widget->getFieldIndex(); // the form's data resolves a quoted or global prefix
    const QString prefix = getDBMaster() && field != Unbound ? getDBMaster()->getPrefix(field) : found->prefix;
    return text.startsWith(prefix) ? text.sliced(prefix.size()) : text;
}

QString Scrollable::getContent(const QString &properVar, int row, bool includePrefix) const
{
    const int column = findColumn(properVar) + 1;
    if (!getDBMaster() || column == 0)
        return "";
    const QString text = getDataAtColumn(row == -1 ? 0 : row, column, false);
    const int field = m_columns.at(column)->widget->getFieldIndex();
    return includePrefix && field != Unbound ? getDBMaster()->getPrefix(field) + text : text;
}

// Writing

void Scrollable::setData(const QString &text, int row, int column, bool changeFlag)
{
    writeCell(text, row, column, {.changeFlag = changeFlag});
}

void Scrollable::setContentString(const QString &text, const QString &properVar, int row)
{
    const int column = findColumn(properVar) + 1;
    if (column > 0 && StringLib::isUrlString(text) && ::isExactly(m_columns.at(column)->widget.get(), AtomKind::Scan))
        requestImageDataWithUrl(text, row, column);
    else
        setData(text, row, column, true);
}

bool Scrollable::writeCell(QString text, int row, int column, const Write &how)
{
    const RowTemplate::Column *kind = m_columns.at(column);
    if (!kind || !m_rows.at(row))
        return false;
    const auto *input =
        kind->isInput && text.contains(u',') ? dynamic_cast<const InputAttrib *>(kind->record.get()) : nullptr;
    if (input && input->isNumber())
        text = StringLib::removeComma(text); // scripts and services may give what is shown elsewhere
    // The cell holds the same text as the database, with the field's prefix.
    const QString prefix =
        getDBMaster() && !kind->prefix.isEmpty() ? getDBMaster()->getPrefix(kind->widget->getFieldIndex()) : "";
    if (text.startsWith(prefix))
        text.remove(0, prefix.size());
    const QString stored = getDataAtColumn(row, column, false);
    const bool hasPicture = !m_rows.at(row)->extrasAt(column).file.isEmpty();
    if (hasPicture ? how.isDBConn : stored == text || (how.isDBConn && !stored.isEmpty()))
        return true;

    ScrollRow &values = *paddedRow(row, column);
    for (int each = 1; each <= m_columns.count(); ++each) {
        if (values.values[each - 1].isEmpty())
            values.values[each - 1] = m_columns.at(each)->defaultText;
    }
    if (kind->isInput && kind->record->getFieldLen() > 0)
        text.truncate(kind->record->getFieldLen());
    if (how.isInvalid || text.isNull())
        text = "";
    values.values[column - 1] = StringLib::trimRight(text).isEmpty() ? text : prefix + text;
    if (values.extras.contains(column)) {
        CellFile &file = values.extras[column];
        file = {.notes = file.notes};
        m_images.cancel({values.id, column});
    }
    for (CellExtras &cell : values.extras)
        cell.isMissing = false; // the row may have another key now
    refreshScrollAtRowIndex(row);
    if (how.isDBConn)
        return true;
    if (how.changeFlag)
        values.changeFlag(!StringLib::trimRight(text).isEmpty(), m_columns.dbConnectAtom(column), how.isComputed);
    if (!how.isComputed && !text.isEmpty())
        countBuiltRow(row, *kind, text);
    if (!kind->isField)
        setOwnProperty(row, column, MemberId::Value, {}, text);
    return true;
}

ScrollRow *Scrollable::paddedRow(int row, int column)
{
    ScrollRow *values = m_columns.at(column) ? m_rows.at(row) : nullptr;
    if (values && values->values.size() < m_columns.count())
        values->values.resize(m_columns.count(), "");
    return values;
}

// A date shows today by itself: that is no input.
void Scrollable::countBuiltRow(int row, const RowTemplate::Column &column, const QString &text)
{
    const bool isFixed = record() && record()->readOnly();
    if (row < (isFixed ? m_nEffectiveRow : m_nBuiltContent))
        return;
    if (!::isExactly(column.widget.get(), AtomKind::Date) || text != DateLib::getCurrentDate()) {
        m_nBuiltContent = row + 1;
        if (isFixed)
            m_nEffectiveRow = row + 1;
    }
    if (isFixed)
        reloadData();
}

void Scrollable::addCheckBoxStatus(bool checked, int row, const QString &properVar)
{
    ScrollRow *values = m_rows.at(row);
    if (values && checked)
        values->checked.insert(properVar);
    else if (values)
        values->checked.remove(properVar);
}

bool Scrollable::findCheckBoxStatus(int row, const QString &properVar) const
{
    return m_rows.at(row) && m_rows.at(row)->checked.contains(properVar);
}

// Formulas

void Scrollable::content_RunOperate(CAtom *atom, const AtomMap &varMap, const QString &rowIndex, bool isDBConn)
{
    const int column = atom && atom->getAttrib() ? findColumn(atom->getProperVar()) + 1 : 0;
    if (column == 0 || varMap.isEmpty())
        return;
    const auto *field = atom->getAttrib<InputScndAttrib>();
    const bool hasDecimals =
        field && (field->getType() == InputScndAttrib::Float || field->getType() == InputScndAttrib::Double);
    const bool isWhole = field && field->getType() == InputScndAttrib::Int;
    const auto result = [&](int row) -> QString { // with the decimals that the input has outside rows too
        const Calculate formula(getDBMaster(), atom->getAttrib()->getOperateObArray(), &varMap, row);
        const QString text = Calculate::withoutZeros(formula.getResult());
        return isWhole ? text.section(u'.', 0, 0) : hasDecimals ? field->reCalcProcessPeriod(text) : text;
    };
    if (!rowIndex.isEmpty()) {
        const int row = rowIndex.toInt();
        writeCell(result(row), row, column, {.isComputed = true});
        return;
    }
    for (int row = 0; row < m_rows.size(); ++row) {
        const bool isInvalid = row > 0 && m_rows.at(row)->real.letter == RowFlag::New;
        writeCell(result(row), row, column, {.isDBConn = isDBConn, .isInvalid = isInvalid, .isComputed = true});
    }
}

// Pictures

// The request is an address, "|" and the text to post there.
QByteArray Scrollable::getImageData(int row, int column, const QString &, const QString &urlRequest)
{
    ScrollRow *values = m_rows.at(row);
    if (!values || column < 1 || column > values->values.size())
        return {};
    if (const QByteArray bytes = values->extrasAt(column).bytes(); !bytes.isEmpty())
        return bytes;
    fetchImage(row, column);
    if (!urlRequest.isEmpty() && !std::exchange(values->extras[column].isAsked, true))
        m_images.post({values->id, column}, urlRequest.section(u'|', 0, 0), urlRequest.section(u'|', 1),
                      [this, id = values->id, column](const QByteArray &picture) {
                          setImageDataForScanBlobType(picture, m_rows.find(id), column);
                      });
    return {};
}

void Scrollable::setImageDataForScanBlobType(const QByteArray &bytes, int row, int column)
{
    const CAtom *widget = m_columns.at(column)->widget.get();
    if (bytes.isEmpty())
        return; // the cell stays asked for
    if (isA(widget, AtomKind::Picture))
        setImageDataForScanCharType(bytes, widget->getProperVar(), row);
    else
        setImageData(bytes, row, column, true);
}

bool Scrollable::setImageData(const QByteArray &bytes, int row, int column, bool isLoad)
{
    ScrollRow *values = paddedRow(row, column);
    if (!values)
        return false;
    CellFile &cell = values->extras[column];
    if (isLoad && bytes.isEmpty()) {
        cell.isMissing = true;
        return true;
    }
    if (bytes == cell.bytes() && (!bytes.isEmpty() || values->text(column).isEmpty()))
        return true;
    m_images.cancel({values->id, column});
    cell = {.file = bytes,
            .address = isLoad ? cell.address : QString(),
            .isLoaded = isLoad,
            .isDeleted = bytes.isEmpty() && !isLoad,
            .notes = cell.notes};
    values->values[column - 1] = "";
    if (!isLoad) {
        values->changeFlag(!cell.file.isEmpty(), m_columns.dbConnectAtom(column), false);
        m_nBuiltContent = qMax(m_nBuiltContent, row + 1);
    }
    refreshScrollAtRowIndex(row);
    return true;
}

void Scrollable::setImageDataForScanCharType(const QByteArray &bytes, const QString &properVar, int row)
{
    const int column = findColumn(properVar) + 1;
    ScrollRow *values = column > 0 ? m_rows.at(row) : nullptr;
    if (!values)
        return;
    m_images.cancel({values->id, column});
    values->extras[column].file.clear();
    values->extras[column].fetched = bytes;
    refreshScrollAtRowIndex(row);
}

CellFile *Scrollable::cellFile(int row, int column)
{
    return m_rows.at(row) ? &m_rows.at(row)->extras[column] : nullptr;
}

void Scrollable::requestImageDataWithUrl(const QString &text, int row, int column)
{
    if (StringLib::isUrlString(text)) {
        setData(text, row, column, true);
        fetchImage(row, column);
        return;
    }
    if (const QByteArray bytes = pictureOfBase64(text); !bytes.isEmpty()) {
        setImageData(bytes, row, column, false);
        return;
    }
    QFile file(pathInApp(text));
    const bool isRead = !file.fileName().isEmpty() && file.open(QIODevice::ReadOnly);
    setImageData(isRead ? file.readAll() : QByteArray(), row, column, false);
}

void Scrollable::clearImageContent()
{
    m_images.cancelAll();
    for (int row = 0; row < m_rows.size(); ++row) {
        for (CellExtras &cell : m_rows.at(row)->extras) {
            cell.fetched.clear();
            cell.isAsked = false;
        }
    }
}

bool Scrollable::loadFile(int row, int column)
{
    const CAtom *kind = column > 0 ? m_columns.at(column)->widget.get() : nullptr;
    if (!isA(kind, AtomKind::Scan) && !dynamic_cast<const RecordFileOwner *>(kind))
        return false;
    if (CAtom *widget = widgetOfCell(row, column))
        widget->loadEnding();
    return true;
}

// Fetches once for the address that the cell holds. A new value ends the download.
void Scrollable::fetchImage(int row, int column)
{
    ScrollRow *values = m_rows.at(row);
    if (!values || !StringLib::isUrlString(values->text(column)) || values->extrasAt(column).isAsked)
        return;
    values->extras[column].isAsked = true;
    m_images.fetch({values->id, column}, values->text(column),
                   [this, id = values->id, column](const QByteArray &bytes) {
                       const int now = m_rows.find(id);
                       if (now < 0)
                           return;
                       m_rows.at(now)->extras[column].fetched = bytes;
                       refreshScrollAtRowIndex(now);
                   });
}
