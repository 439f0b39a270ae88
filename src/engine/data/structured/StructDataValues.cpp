#include "engine/data/structured/StructDataValues.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DBMaster.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/DataList.h"
#include "engine/roles/RowScroll.h"
#include "engine/roles/StructDataWidgets.h"
#include "engine/script/objects/CDataTableServer.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "foundation/io/Base64.h"
#include "foundation/values/CVarArrayX.h"

VudirERer *StructDataValues::getDocument() const
{
    return m_pDBMaster ? m_pDBMaster->getDocument() : nullptr;
}

CAtom *StructDataValues::findAtom(const QString &name) const
{
    VudirERer *document = getDocument();
    return document ? document->getProperVarMap()->lookup(name) : nullptr;
}

QString StructDataValues::getRequestParameterValue(const QString &name) const
{
    if (const CAtom *atom = atomInSelectedRow(findAtom(name)))
        return isA(atom, AtomKind::Scan) ? Base64::base64String(atom->getImageData()) : atom->getContentString(true);
    const int symbolId = getDocument() ? m_pDBMaster->scriptVarMap().lookup(name) : -1;
    return symbolId < 0 ? "" : getDocument()->getSymbolValue(symbolId);
}

QString StructDataValues::getRequestParameterValue(const QString &name, int rowIndex) const
{
    const qsizetype dot = name.indexOf(u'.');
    CAtom *atom = findAtom(dot < 0 ? name : name.left(dot));
    if (!atom)
        return "";
    if (dot >= 0) {
        const DataList *list = atom->asDataList();
        return list ? list->getCellDataAtRowIndex(rowIndex, name.mid(dot + 1)) : "";
    }
    const RowScroll *scroll = atom->getRowScroll();
    return scroll ? scroll->getData(rowIndex, name, true) : getRequestParameterValue(name);
}

QString StructDataValues::getRequestParameterGlobalValue(const QString &name) const
{
    AppSetting *setting = getDocument() ? getDocument()->appSetting() : nullptr;
    return setting ? setting->globalInfo()->lookupGlobalInfo(name) : "";
}

QString StructDataValues::getRequestParameterFieldValue(const QString &name) const
{
    CDataTableServer *result = getDocument() ? getDocument()->findQueryResult(name) : nullptr;
    if (!result)
        return "_";
    VariantX value;
    result->actionWithPropertyId(0, CVarArrayX::arguments({name}), value);
    return value.toStringX();
}

int StructDataValues::getRequestArrayCount(const IStructDataNode &node) const
{
    for (const auto &child : node.getValue()) {
        if (!isVariable(child->getVariable()))
            continue;
        const QString name = child->getVariable().mid(1);
        const qsizetype dot = name.indexOf(u'.');
        CAtom *atom = findAtom(dot < 0 ? name : name.left(dot));
        if (const DataList *list = atom && dot >= 0 ? atom->asDataList() : nullptr)
            return list->getTotalCount();
        if (const RowScroll *scroll = atom && dot < 0 ? atom->getRowScroll() : nullptr)
            return scroll->builtContent();
    }
    return 0;
}

QString StructDataValues::resolved(const QString &text) const
{
    return isVariable(text) ? getRequestParameterValue(text.mid(1)) : text;
}

// "#LIST@NAME" and "LIST.NAME" are the same place.
static QString placeOf(const QString &variable)
{
    return variable.mid(variable.startsWith(u'#') ? 1 : 0).replace(u'@', u'.');
}

bool StructDataValues::isInRows(const QString &variable) const
{
    const QString name = placeOf(variable);
    const CAtom *atom = findAtom(name.section(u'.', 0, 0));
    return atom && (name.contains(u'.') || atom->getRowScroll());
}

void StructDataValues::beginRows(const IStructDataNode &node)
{
    const QString name = placeOf(node.getVariable());
    CAtom *atom = m_bKeepsRows ? nullptr : findAtom(name.section(u'.', 0, 0));
    if (atom && name.contains(u'.')) {
        if (atom->asDataList() || dynamic_cast<StructDataTable *>(atom))
            noteRows(*atom, 0);
    } else if (RowScroll *scroll = atom ? atom->getRowScroll() : nullptr) {
        if (auto *rows = dynamic_cast<StructDataRows *>(scroll))
            rows->clearContentOfStructData();
        else
            noteRows(*atom, 0);
    } else if (auto *items = dynamic_cast<StructDataItems *>(atom)) {
        items->beginItems();
        atom->refresh();
    }
    for (const auto &child : node.getValue())
        beginRows(*child);
}

void StructDataValues::setValue(const VariantX &value, const QString &variable, int rowIndex)
{
    const QString name = placeOf(variable);
    const qsizetype dot = name.indexOf(u'.');
    if (CAtom *atom = findAtom(dot < 0 ? name : name.left(dot))) {
        if (dot < 0)
            setAtomValue(*atom, value.toStringX(), rowIndex);
        else
            setCell(*atom, name.mid(dot + 1), value.toStringX(), rowIndex);
    } else if (getDocument()) {
        const int symbolId = m_pDBMaster->scriptVarMap().lookup(name);
        if (symbolId >= 0)
            getDocument()->setSymbolValue(value, symbolId);
    }
}

void StructDataValues::noteRows(const CAtom &list, int count)
{
    const QString name = list.getProperVar();
    m_targetBrowseAtomRows[name] = qMax(count, m_targetBrowseAtomRows.value(name, -1));
}

void StructDataValues::setCell(CAtom &owner, const QString &itemName, const QString &text, int rowIndex)
{
    if (RowScroll *scroll = owner.asRowScroll()) {
        scroll->setContentString(text, itemName, rowIndex);
    } else if (DataList *list = owner.asDataList()) {
        noteRows(owner, rowIndex < 0 ? -1 : rowIndex + 1);
        if (rowIndex >= 0)
            list->setData(text, rowIndex, itemName);
        if (!m_bKeepsRows)
            list->setIsOpenApi(true);
    } else if (auto *table = dynamic_cast<StructDataTable *>(&owner)) {
        noteRows(owner, rowIndex < 0 ? -1 : rowIndex + 1);
        table->setData(text, rowIndex, itemName);
    }
}

void StructDataValues::setAtomValue(CAtom &atom, const QString &text, int rowIndex)
{
    RowScroll *scroll = atom.getRowScroll();
    if (scroll && rowIndex < 0) { // a single value is for the row whose button has asked for it
        scroll->setContentString(text, atom.getProperVar(), scroll->getSelectedIndex());
    } else if (scroll) {
        if (!m_bKeepsRows) {
            if (auto *rows = dynamic_cast<StructDataRows *>(scroll))
                rows->clearContentOfStructData();
            else
                noteRows(atom, rowIndex + 1);
            scroll->addScrollRow(rowIndex);
        }
        scroll->setContentString(text, atom.getProperVar(), rowIndex);
    } else if (auto *items = dynamic_cast<StructDataItems *>(&atom)) {
        items->addMemoryHelpItem(text, rowIndex);
    } else if (!atom.isBindPopup()) {
        atom.setContentString(text, true);
    }
    atom.refresh();
}

// The rows stay, since other columns may hold what the user has typed, and so do values of the database.
void StructDataValues::emptyColumn(const CAtom &atom, int firstRow)
{
    RowScroll *scroll = atom.isDBIO() ? nullptr : atom.getRowScroll();
    for (int row = firstRow; scroll && row < scroll->builtContent(); ++row)
        scroll->setContentString("", atom.getProperVar(), row);
}

void StructDataValues::bindText(const QString &text, const QString &target, int rowIndex)
{
    if (!placeOf(target).isEmpty())
        setValue(text, target, rowIndex);
}

void StructDataValues::applyBrowseAtomValue()
{
    const QMap<QString, int> filled = std::exchange(m_targetBrowseAtomRows, {});
    for (const auto &[name, rowCount] : filled.asKeyValueRange()) {
        CAtom *atom = findAtom(name);
        if (!atom)
            continue;
        DataList *list = atom->asDataList();
        if (auto *table = dynamic_cast<StructDataTable *>(atom); table && rowCount >= 0 && !m_bKeepsRows)
            table->limitRows(rowCount);
        if (!list) {
            emptyColumn(*atom, rowCount);
            continue;
        }
        if (rowCount >= 0 && !m_bKeepsRows)
            list->limitRows(rowCount);
        if (m_bKeepsRows && list->getTotalCount() > 0)
            list->reloadTableView();
        else
            list->reloadDataTable();
    }
}
