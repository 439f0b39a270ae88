#include "engine/widget/bases/FileValue.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DBMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/TableMaster.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/bases/Touch.h"

QByteArray FileValue::bytes() const
{
    return rows() ? rows()->getImageData(row(), column(), m_widget.getProperVar(), "") : m_own.bytes();
}

void FileValue::set(const QByteArray &bytes, bool isLoad)
{
    const QString address = state().address; // a server then knows which large picture the new one replaces
    if (rows()) {
        rows()->setImageData(bytes, row(), column(), isLoad);
        state().address = address;
    } else {
        m_own = {.file = bytes, .address = address, .isMissing = isLoad && bytes.isEmpty(), .notes = m_own.notes};
    }
}

void FileValue::setBesideText(const QByteArray &bytes)
{
    if (rows())
        rows()->setImageDataForScanCharType(bytes, m_widget.getProperVar(), row());
    else
        m_own.fetched = bytes;
}

CellFile &FileValue::state()
{
    CellFile *cell = rows() ? rows()->cellFile(row(), column()) : nullptr;
    return cell ? *cell : m_own;
}

bool FileValue::travelsWithRecord() const
{
    const AppSetting *setting = m_widget.appSetting();
    if (!setting || !setting->isJSONServer())
        return false;
    const DataSourceInfo *source = setting->getDataSourceInfoWithDBIndex(m_widget.getDBIndex());
    return !source || !source->isLocalDb();
}

// A load that failed looks like an empty field. A script may have taken what was loaded to another record.
bool FileValue::keepsStored() const
{
    if (rows())
        return bytes().isEmpty() && !state().isDeleted;
    const DBMaster *master = m_widget.getDBMaster();
    const TableMaster *table = master ? master->getTable(m_widget.getTableIndex()) : nullptr;
    return m_own.isMissing || (m_own.isLoaded && table && table->hasLoadedKey());
}

bool FileValue::isToLoad() const
{
    return keepsStored() && !state().isMissing && row() < m_widget.getRowScroll()->builtContent();
}

bool FileValue::save(int result)
{
    if (result == NoRecord::Failed || result == NoRecord::Deleted || !m_widget.canSave())
        return true;
    if (rows())
        return saveRows();
    const bool isNewRecord = m_widget.getInsertMode() == SqlKind::Insert;
    return (isNewRecord ? m_own.file.isEmpty() : keepsStored()) || m_widget.saveLongData(m_own.file);
}

// Those of the changed rows.
bool FileValue::saveRows()
{
    RowScroll &list = *m_widget.getRowScroll();
    bool isComplete = true;
    for (int row = 0; row < list.builtContent(); ++row) {
        const QString flag = list.getSaveFlag(row);
        if (flag != u'C' && flag != u'I')
            continue;
        auto *cell = dynamic_cast<Touch *>(list.findAtom(m_widget.getProperVar(), row));
        if (!cell)
            continue;
        const FileValue file(*cell);
        isComplete = (file.keepsStored() || cell->saveLongData(file.bytes())) && isComplete;
    }
    return isComplete;
}

RowFiles *FileValue::rows() const
{
    return dynamic_cast<RowFiles *>(m_widget.getRowScroll());
}

int FileValue::row() const
{
    return qMax(m_widget.rowIndex(), 0);
}

int FileValue::column() const
{
    const RowScroll *list = m_widget.getRowScroll();
    const int column = m_widget.getScrollIndex();
    return list && column == 0 ? list->findColumn(m_widget.getProperVar()) + 1 : column;
}
