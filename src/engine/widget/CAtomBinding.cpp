// How a widget finds others, what it knows of its database field, its formulas, and the forms that it opens.

#include "engine/app/AppSetting.h"
#include "engine/data/DBInfo.h"
#include "engine/data/DBMaster.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/data/sql/SqlPieces.h"
#include "engine/data/sql/SqlText.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/AtomMap.h"
#include "engine/document/page/CategoryList.h"
#include "engine/document/page/OperateList.h"
#include "engine/document/page/OrderAtom.h"
#include "engine/roles/FormOpener.h"
#include "engine/roles/GridCells.h"
#include "engine/roles/RadioMember.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/CDocInfo.h"
#include "engine/widget/Information.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "engine/widget/bases/Touch.h"
#include "engine/widget/formula/Calculate.h"
#include "engine/widget/formula/Compiler.h"
#include "engine/widget/formula/FormulaRun.h"
#include "foundation/text/StringLib.h"
#include "platform/io/Bundle.h"

#include <QHash>

#include <algorithm>
#include <functional>

namespace {

struct FieldType
{
    int number;
    const char *name;
};
constexpr FieldType FieldTypes[] = {{1082, "char"},   {1080, "int"},      {1141, "text"}, {1081, "float"},
                                    {1142, "double"}, {1029, "datetime"}, {1004, "image"}};

const DataSourceInfo *dataSource(const CAtom &atom)
{
    const AppSetting *setting = atom.appSetting();
    const int index = atom.getAttrib() ? qMax(atom.getAttrib()->getDBIndex(), 0) : 0;
    return setting ? setting->getDataSourceInfoWithDBIndex(index) : nullptr;
}

QString quoted(const QString &value, const CAtom &key, const DataSourceInfo *source)
{
    const auto *attrib = key.getAttrib<InputScndAttrib>();
    const bool isDateTime = attrib && attrib->getType() == InputScndAttrib::DateTime;
    return '\'' + sqlText(isDateTime ? sqlDateTime(value, source) : value, source) + '\'';
}

// A field of the list's table that holds a key of the form's record.
bool isRelation(const CAtom *key)
{
    return key->getProperVar().startsWith(QStringLiteral("스크롤관계설정_"));
}

// Says that the key field has its value in the atom's row of the list; "": it has none.
QString rowCondition(const CAtom &atom, const RowScroll &list, CAtom &key)
{
    const QString value = isRelation(&key)    ? list.getRelationFieldValue(&key)
                          : key.asRowScroll() ? list.getContentScrollIndex(atom.rowIndex())
                                              : list.storedKey(atom.rowIndex(), key.getProperVar());
    if (value.isEmpty() || !key.getAttrib())
        return "";
    return key.getAttrib()->getFieldName() + '=' + quoted(value, key, dataSource(atom));
}

// The condition of the key field for a statement that may give its tables other names.
QString rowCondition(const CAtom &atom, const CAtom &key, const QString &value)
{
    const QString table = key.getDBInfo(DBInfo::Table);
    const QString field = key.getDBInfo(DBInfo::Field);
    if (value.isEmpty() || table.isEmpty() || field.isEmpty())
        return "";
    const DataSourceInfo *source = dataSource(atom);
    QString reference = source ? source->owner() + table : table;
    if (DocQueryMgr *query = atom.getDBMaster()->getSqlManager(SqlKind::Load, atom.getScrollAtom()->getSqlIndex())) {
        if (query->tableAliasMap().size() > 1)
            reference = query->tableAliasMap().value(table, reference);
    }
    const bool isText = key.getAttrib() && key.getAttrib()->isCharType();
    const bool isBare = !isText && StringLib::isNumber(value);
    return QStringLiteral("%1.%2=").arg(reference, field) + (isBare ? value : quoted(value, key, source));
}

} // namespace

// Other widgets

CAtom *CAtom::findAtom(const QString &name, const std::function<bool(CAtom *)> &isKind) const
{
    const AtomMap *names = getProperVarMap(true);
    CAtom *named = names ? names->lookup(name) : nullptr;
    const QList<CAtom *> atoms = getAllAtomList();
    const auto first = [&atoms](const std::function<bool(CAtom *)> &isWanted) {
        const auto found = std::find_if(atoms.begin(), atoms.end(), isWanted);
        return found == atoms.end() ? nullptr : *found;
    };
    if (!named)
        named = first([](const CAtom *atom) { return isA(atom, AtomKind::Browse); });
    if (!named || isKind(named))
        return named;
    return first(isKind);
}

CAtom *CAtom::findRefAtomWithClass(const StoredClass &type, const QString &name, bool firstAtom, bool inAllView) const
{
    if (!firstAtom && name.isEmpty())
        return nullptr;
    const AtomList *atoms = getAtomList(type, inAllView);
    if (!atoms)
        return nullptr;
    CAtom *first = nullptr;
    for (CAtom *atom : *atoms) {
        if (!atom->isKindOf(type)) // the list holds widgets of related classes too
            continue;
        if (!first)
            first = atom;
        if (name.isEmpty() || atom->getRefProperVar() == name)
            return atom;
    }
    return firstAtom ? first : nullptr;
}

QString CAtom::getValueWithProperty(const QString &text) const
{
    if (text.contains(u'"'))
        return QString(text).remove(u'"');
    const CAtom *atom = m_objDoc && !text.isEmpty() ? m_objDoc->getAtomByVaName(text) : nullptr;
    return atom && !atom->getScrollAtom() ? Calculate::withoutZeros(atom->getContentString(false)) : text;
}

CAtom *CAtom::getAtom(const AtomList *list, int order) const
{
    if (!list)
        return nullptr;
    const auto found =
        std::find_if(list->begin(), list->end(), [order](const CAtom *atom) { return atom->getOrder() == order; });
    return found == list->end() ? nullptr : *found;
}

const AtomList *CAtom::getAtomList(const StoredClass &type, bool bAllView) const
{
    const CategoryList *categories = getCategoryList(bAllView);
    return categories ? categories->getListWithClass(type) : nullptr;
}

QList<CAtom *> CAtom::getAllAtomList() const
{
    QList<CAtom *> all;
    for (CAtom *atom : getOrderAtom() ? getOrderAtom()->atoms() : QList<CAtom *>()) {
        all.append(atom);
        if (const GridCells *cells = atom->asGridCells()) // the widgets in its cells have left the order list
            all += cells->embeddedAtoms();
    }
    return all;
}

const AtomList *CAtom::getAtomList() const
{
    return m_pInformation ? m_pInformation->getAtomList() : nullptr;
}

const AtomList *CAtom::getLoadFieldAtomList() const
{
    return m_pInformation ? m_pInformation->getLoadFieldAtomList() : nullptr;
}

const AtomList *CAtom::getAtomListInCurrentTabView() const
{
    return m_pInformation ? m_pInformation->getAtomListInCurrentTabView() : nullptr;
}

const AtomMap *CAtom::getProperVarMap(bool all) const
{
    return m_pInformation ? m_pInformation->getProperVarMap(all) : nullptr;
}

CategoryList *CAtom::getCategoryList(bool all) const
{
    return m_pInformation ? m_pInformation->getCategoryList(all) : nullptr;
}

OperateList *CAtom::getOperateList() const
{
    return m_pInformation ? m_pInformation->getOperateList() : nullptr;
}

// The database field

bool CAtom::isDBIO() const
{
    return m_dwIndex != Unbound && !getDBInfo(DBInfo::Field).isEmpty();
}

QString CAtom::getDBInfo(DBInfo::Kind kind) const
{
    if (getDBMaster() && m_dwIndex != Unbound)
        return getDBMaster()->getDBInfo(kind, m_dwIndex);
    if (!m_pAttrib)
        return "";
    return kind == DBInfo::Field   ? m_pAttrib->getFieldName()
           : kind == DBInfo::Table ? m_pAttrib->getTableName(false)
                                   : "";
}

int CAtom::getDBIndex() const
{
    return getDBMaster() ? getDBMaster()->getDBIndex(m_dwIndex) : 0;
}

SqlKind CAtom::getInsertMode() const
{
    return getDBMaster() ? getDBMaster()->getInsertMode(getTableIndex()) : SqlKind::Update;
}

void CAtom::setInsertMode(SqlKind mode)
{
    if (getDBMaster())
        getDBMaster()->setInsertMode(mode, getTableIndex());
}

QString CAtom::getFieldType(const QString &typeName) const
{
    if (typeName.isEmpty())
        return "CHAR";
    for (const FieldType &type : FieldTypes) {
        if (typeName.compare(QLatin1StringView(type.name), Qt::CaseInsensitive) == 0)
            return QString::number(type.number);
    }
    return {};
}

QString CAtom::getFieldTypeWithTypeNum(int number)
{
    for (const FieldType &type : FieldTypes) {
        if (type.number == number)
            return type.name;
    }
    return {};
}

int CAtom::loadRecord(int)
{
    return -1;
}

int CAtom::saveOrDelete(SqlKind, int)
{
    return -1;
}

QString CAtom::getExternalWhere(const QString &tableName) const
{
    if (tableName.isEmpty() || !getDBMaster())
        return "";
    const RowScroll *list = getRowScroll();
    const QString flag = list ? list->getSaveFlag(m_nRowIndex) : "";
    if (flag == u'N' || flag == u'P') // a blank row, which may have the number of one that the list does not show
        return "";
    const bool isOnTab = !list && isOnTabView();
    QList<CAtom *> keys;
    if (list)
        keys = list->getLoadFieldAtomListAtScrollBinded();
    else if (m_objDoc)
        keys = m_objDoc->getLoadFieldAtomList().atoms(); // parts of the key may stand on other pages
    if (keys.isEmpty() && isOnTab)
        keys = getAllAtomList();
    keys.removeIf([&](const CAtom *key) {
        return getDBMaster()->getDBInfo(DBInfo::Table, key->getFieldIndex()).trimmed() != tableName;
    });
    const auto isLoad = [](const CAtom *key) { return key->isLoadField(); };
    if (isOnTab && std::any_of(keys.begin(), keys.end(), isLoad))
        keys.removeIf(std::not_fn(isLoad));

    QStringList conditions;
    bool hasRecord = std::ranges::none_of(keys, isRelation);
    for (CAtom *key : keys) {
        const QString condition =
            list ? rowCondition(*this, *list, *key)
                 : getDBMaster()->getFilterWithOperator(key->getFieldIndex(), QStringLiteral("=="));
        if (!condition.isEmpty() && !conditions.contains(condition))
            conditions << condition;
        hasRecord = hasRecord || (!condition.isEmpty() && isRelation(key));
    }
    return hasRecord ? conditions.join(QLatin1String(" AND ")) : ""; // without it, the rows of all records would match
}

QString CAtom::getExternalWhereForScroll() const
{
    if (!getDBMaster())
        return "";
    QString where = getDBMaster()->getScrollWhereStatement(const_cast<CAtom *>(this));
    QStringList tails; // what follows the condition
    for (const QStringView words : {u"ORDER BY", u"GROUP BY"}) {
        if (const qsizetype start = findKeyword(where, words, dataSource(*this)); start >= 0) {
            tails.prepend(where.sliced(start));
            where.truncate(start);
        }
    }
    where = openEnded(where.trimmed(), dataSource(*this));
    if (where.contains(u'(') || findKeyword(where, u"OR", dataSource(*this)) >= 0)
        where = '(' + where + ')';
    CAtom *scroll = getScrollAtom();
    if (!scroll)
        return where;

    QStringList conditions(where);
    const RowScroll &list = *scroll->asRowScroll();
    for (const CAtom *key : list.getLoadFieldAtomListAtScrollBinded())
        conditions << rowCondition(*this, *key, list.storedKey(m_nRowIndex, key->getProperVar()));
    conditions.removeAll(QString());
    // An extension list numbers its rows itself. Other keys may have the same value in several of them.
    const bool hasKeys = conditions.size() > !where.isEmpty();
    if (isA(scroll, AtomKind::ExtensionScroll) && (scroll->isLoadField() || !hasKeys)) {
        const QString number = list.getContentScrollIndex(m_nRowIndex);
        conditions << rowCondition(*this, *scroll, number.isEmpty() ? QString::number(m_nRowIndex + 1) : number);
        conditions.removeAll(QString());
    }
    if (conditions.isEmpty())
        return "";
    where = conditions.join(QLatin1String(" AND "));
    for (const QString &tail : std::as_const(tails))
        where += ' ' + tail;
    return where;
}

bool CAtom::fillDocInfo(CDocInfo *info) const
{
    if (!info || !m_pInformation)
        return false;
    info->setDocNum(getRefProperVar());
    m_pInformation->fillDocInfo(*info);
    return true;
}

void CAtom::occurEvent(int kind) const
{
    if (AppSetting *setting = appSetting())
        setting->setQueryInfo(m_objDoc->getFormTitle(), getProperVar(), getEventString(kind));
}

QString CAtom::getEventString(int kind)
{
    // The kind, and the number in the key of its text.
    static const QHash<int, int> texts = {{0, 66},  {2, 55},  {3, 20},  {4, 43},  {5, 31},  {6, 23},
                                          {8, 29},  {9, 28},  {11, 60}, {12, 21}, {13, 25}, {14, 27},
                                          {15, 58}, {17, 35}, {19, 57}, {20, 26}, {21, 1},  {22, 2}};
    const auto text = texts.constFind(kind);
    return text == texts.cend() ? "" : plat::Bundle::text(QStringLiteral("QorAtom_AtomCore_%1").arg(*text), "");
}

// Formulas

bool CAtom::makeAtomOperate()
{
    if (m_pAttrib && !getOperate().isEmpty())
        m_pAttrib->setOperateObArray(Compiler::preParsing(getOperate()));
    return true;
}

void CAtom::onRunOperate(int param)
{
    FormulaRun(*this).run(param);
}

// Other forms

std::vector<std::shared_ptr<CAtom>> CAtom::collectRefAtom(const QString &references) const
{
    std::vector<std::shared_ptr<CAtom>> carriers;
    const AtomMap *names = getProperVarMap(true);
    for (const QString &part : references.split(u',')) {
        const QStringList pieces = part.split(u'=');
        const QString name = (pieces.size() == 2 ? pieces[0] : part).trimmed();
        const auto *source = dynamic_cast<const Touch *>(names && !name.isEmpty() ? names->lookup(name) : nullptr);
        if (!source)
            continue;
        const auto carrier = std::make_shared<CAtom>();
        carrier->getAttrib()->setProperVar(pieces.value(pieces.size() == 2 ? 1 : 0).trimmed());
        QString value;
        if (source->isScrollBinded()) {
            const RowScroll &list = *source->getRowScroll();
            const bool isBeside = &list == getRowScroll(); // else the selected row counts
            value = list.getData(isBeside ? m_nRowIndex : qMax(list.getSelectedIndex(), 0), name, true);
        } else {
            value = source->getContentString(true);
        }
        carrier->setDisplayData(Calculate::withoutZeros(value));
        carriers.push_back(carrier);
    }
    return carriers;
}

bool CAtom::callReference(const QString &modelName, const std::vector<std::shared_ptr<CAtom>> &refAtomList)
{
    if (!m_objDoc)
        return true;
    m_objDoc->setSelectedAtom(nullptr);
    m_objDoc->releaseRetainedStructServices();
    if (FormOpener *opener = FormOpener::sharedInstance())
        opener->openModel({.model = modelName,
                           .appSetting = m_objDoc->sharedAppSetting(),
                           .refAtomList = refAtomList,
                           .parentDoc = shared(m_objDoc),
                           .fromView = m_objDoc->getUIView(m_nViewIndex), // a menu area and a list row lack the room
                           .fromController = screen(),
                           .isProperBntExec = m_pAttrib && m_pAttrib->properBtnExec()});
    return true;
}
