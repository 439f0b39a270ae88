#include "engine/data/query/DocQueryMgr.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DBMaster.h"
#include "engine/data/query/FieldNode.h"
#include "engine/data/query/NodeLists.h"
#include "engine/data/query/NodeProperties.h"
#include "engine/data/query/ProcedureNode.h"
#include "engine/data/query/SqlConditionExprNode.h"
#include "engine/data/query/TableNode.h"
#include "engine/data/sql/SqlText.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/AtomMap.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/Information.h"
#include "foundation/containers/CObArray.h"
#include "foundation/values/Kiss.h"
#include "foundation/values/VariantX.h"
#include "foundation/values/WholeNumber.h"

#include <QCollator>

namespace {

// Of parameters, as the form file has them.
enum DataType { Integer = 1, Double = 4, DateTime = 5, Text = 8, FirstOther = 9, SecondOther = 1331 };

int getCoreDataType(int dataType)
{
    switch (dataType) {
    case Integer:
        return 1080;
    case Double:
        return 1081;
    case DateTime:
        return 1029;
    case FirstOther:
        return 1330;
    case SecondOther:
        return 1331;
    default:
        return 1082;
    }
}

int getCoreParameterType(int parameterType)
{
    constexpr int unknown = 1091;
    const QList<int> codes{ProcedureParam::In, ProcedureParam::InOut, ProcedureParam::Out};
    return codes.value(parameterType, unknown);
}

bool isNull(const QString &value)
{
    return value.isEmpty() || value.compare(QLatin1String("NULL"), Qt::CaseInsensitive) == 0;
}

} // namespace

DocQueryMgr::DocQueryMgr() {}

DocQueryMgr::~DocQueryMgr() {}

void DocQueryMgr::serialize(CArchiveX &archive)
{
    DBMgrNode::serialize(archive);
    const int version = archive.getVersion("__DQM");
    const int flags = archive.toInt();
    m_bAloneLoad = flags & 1 << 2;
    m_bUserEdit = flags & 1 << 4;
    m_bAutoSql = flags & 1 << 6;
    m_bOuterSql = flags & 1 << 7;
    m_bIsBrowse = flags & 1 << 8;
    m_nDbIndex = archive.toInt();
    m_nSqlIndex = archive.toInt();
    m_nWorkViewId = archive.toInt();
    m_strTieLoadString = archive.toStringX();
    m_strUserDefineSql = archive.toStringX();
    m_prevNextKeyInfoList = readRecords<SqlConditionExprNode>(archive, *this);
    m_scrollWhereInfoList = readRecords<SqlConditionExprNode>(archive, *this);
    if (version > 100) {
        CObArray indexes;
        indexes.serialize(archive);
        m_fieldIndexList.clear();
        for (const QVariant &index : indexes.nsArray())
            m_fieldIndexList.append(index.isValid() ? Kiss::toInt32(index, -1) : -1);
    } else if (!m_bIsBrowse) { // there the columns name their fields, or only widgets; those of lists are just numbered
        for (const FieldNode *column : getSelectFields())
            m_fieldIndexList.append(column->getFieldIndex());
        if (m_fieldIndexList.count(-1) == m_fieldIndexList.size())
            m_fieldIndexList.clear();
    }
    if (version >= 102)
        m_nServerUseLevel = archive.toInt();
}

void DocQueryMgr::open(const SQLNode &source)
{
    DBMgrNode::open(source);
    const auto *query = dynamic_cast<const DBMgrNode *>(&source);
    if (!query)
        return;
    m_bAloneLoad = query->isAloneLoad();
    m_bUserEdit = query->isUserEdit();
    m_bAutoSql = query->isAutoSQL();
    m_bOuterSql = query->isOuterSQL();
    m_bIsBrowse = query->isBrowse();
    m_nDbIndex = query->getDBIndex();
    m_nSqlIndex = query->SQLIndex();
    m_nWorkViewId = query->getWorkViewID();
    m_strTieLoadString = query->getTieLoadString();
    m_strUserDefineSql = query->getUserDefineSQL();
    m_prevNextKeyInfoList = copyRecords(query->getPrevNextKeyInfo(), *this);
    m_scrollWhereInfoList = copyRecords(query->getScrollWhereInfo(), *this);
}

void DocQueryMgr::walk(NodeProperties &properties)
{
    DBMgrNode::walk(properties);
    properties.value("bAloneLoad", m_bAloneLoad);
    properties.value("bUserEdit", m_bUserEdit);
    properties.value("bAutoSql", m_bAutoSql);
    properties.value("bOuterSql", m_bOuterSql);
    properties.value("bIsBrowse", m_bIsBrowse);
    properties.value("nDbIndex", m_nDbIndex);
    properties.value("nSqlIndex", m_nSqlIndex);
    properties.value("nWorkViewId", m_nWorkViewId);
    properties.value("strTieLoadString", m_strTieLoadString);
    properties.value("strUserDefineSql", m_strUserDefineSql);
    properties.value("prevNextKeyInfoList", m_prevNextKeyInfoList);
    properties.value("scrollWhereInfoList", m_scrollWhereInfoList);
    properties.value("fieldIndexList", m_fieldIndexList);
    properties.value("presetClauses", m_presetClauses);
    properties.value("modifiedClauses", m_modifiedClauses);
}

int DocQueryMgr::getDBIndex() const
{
    if (m_nDbIndex != -1)
        return m_nDbIndex;
    if (m_nSqlMode == Procedure)
        return getProcNode() ? getProcNode()->getDBIndex() : -1;
    int smallest = -1;
    for (const auto &node : m_arTableList) {
        const auto *table = dynamic_cast<const TableNode *>(node.get());
        if (table && table->getDBIndex() >= 0 && (smallest == -1 || table->getDBIndex() < smallest))
            smallest = table->getDBIndex();
    }
    return smallest;
}

DataSourceInfo *DocQueryMgr::dataSource() const
{
    const AppSetting *setting = m_pDoc ? m_pDoc->appSetting() : nullptr;
    return setting ? setting->getDataSourceInfoWithDBIndex(getDBIndex()) : nullptr;
}

int DocQueryMgr::dbKind() const
{
    return dataSource() ? dataSource()->getDbKind() : int(DataSourceInfo::MsSql);
}

const SQLNode::AliasMap &DocQueryMgr::tableAliasMap()
{
    if (!m_pTableAliasMap.isEmpty())
        return m_pTableAliasMap;
    for (const auto &node : m_arTableList) {
        const auto *table = dynamic_cast<const TableNode *>(node.get());
        if (!table || table->getText().isEmpty())
            continue;
        QString name = table->getText();
        while (m_pTableAliasMap.contains(name))
            name += "_SELF_JOIN_";
        m_pTableAliasMap.insert(name, table->getTableAlias());
    }
    return m_pTableAliasMap;
}

// A2 stands before A10.
QStringList DocQueryMgr::getLinkedItems() const
{
    QStringList names = m_pDoc ? m_pDoc->getDocLinkedItems() : QStringList();
    QCollator order{QLocale(QLocale::Korean)};
    order.setNumericMode(true);
    order.setCaseSensitivity(Qt::CaseInsensitive);
    std::stable_sort(names.begin(), names.end(), order);
    return names;
}

// Values

bool DocQueryMgr::findValueOfVariable(DBMaster *master, const QString &variable, QString &value, bool isWhere,
                                      const QueryRow &row)
{
    const std::optional<QueryValues::Value> found = QueryValues(master, dbKind(), row).find(variable, isWhere);
    value = found ? found->text : "";
    return found.has_value();
}

void DocQueryMgr::setValueOfVariable(DBMaster *master, const QString &variable, const VariantX &value)
{
    const Information *information = master ? master->getInformation() : nullptr;
    const AtomMap *atoms = information ? information->getProperVarMap(true) : nullptr;
    if (!atoms)
        return;
    const QString name = QString(variable).replace(u'@', u'.');
    if (CAtom *atom = atoms->lookup(name.section(u'.', 0, 0))) {
        if (!name.contains(u'.') && !atom->getScrollAtom()) {
            atom->setContentString(value.toStringX(), true);
            if (isA(atom, AtomKind::Combo))
                atom->loadEnding();
        }
        atom->refresh();
        return;
    }
    const int symbol = master->scriptVarMap().lookup(name);
    if (symbol != -1 && master->getDocument())
        master->getDocument()->setSymbolValue(value, symbol);
}

QString DocQueryMgr::exchangeRealValue(DBMaster *master, const QString &query, bool isWhere)
{
    return exchangeIndexWithValue(master, query, isWhere, {});
}

QString DocQueryMgr::exchangeIndexWithValue(DBMaster *master, const QString &query, bool isWhere, const QueryRow &row)
{
    return unsealed(QueryValues(master, dbKind(), row).exchange(query, isWhere));
}

// Procedures

const ProcedureNode *DocQueryMgr::getProcNode() const
{
    return m_arProcedureList.size() == 1 ? dynamic_cast<const ProcedureNode *>(m_arProcedureList[0].get()) : nullptr;
}

QString DocQueryMgr::getProcName() const
{
    return getProcNode() ? getProcNode()->getText() : "";
}

QList<ProcedureParam> DocQueryMgr::createParamList(DBMaster *master, int dbKind)
{
    QList<ProcedureParam> params;
    if (!getProcNode())
        return params;
    for (const auto &node : getProcNode()->getParameters()) {
        if (dbKind == DataSourceInfo::MsSql && !node->getUse())
            continue;
        const int type = node->getDataType();
        QString text = node->getLinkedVariables().size() == 1 ? node->getLinkedVariables()[0] : "";
        const bool isVariable = text.startsWith(u'#');
        if (isVariable)
            findValueOfVariable(master, text.sliced(1), text, false);
        const bool isNumber = type == Integer || type == Double;
        QVariant value = isNull(text) ? "" : text;
        if (isNumber && (isVariable || !isNull(text)))
            value = type == Integer ? wholeNumber(text).getValue() : QVariant(Kiss::toDouble(text));
        params.append({node->getText(), getCoreDataType(type), type == Text ? node->getDataLength() : 0, value,
                       getCoreParameterType(node->getParameterType())});
    }
    return params;
}

void DocQueryMgr::setOutParameter(DBMaster *master, const QList<ProcedureParam> &params)
{
    if (!getProcNode() || params.size() != getProcNode()->getUsedParameterCount())
        return;
    auto param = params.begin();
    for (const auto &node : getProcNode()->getParameters()) {
        if (!node->getUse())
            continue;
        const ProcedureParam &answer = *param++;
        const QString variable = node->getLinkedVariables().value(0);
        if (node->getParameterType() == 0 || !variable.contains(u'#') || !answer.value.isValid())
            continue;
        const QString text = answer.value.toString();
        const int type = node->getDataType();
        setValueOfVariable(master, variable.sliced(1),
                           type == Double    ? VariantX(Kiss::toDouble(text))
                           : type == Integer ? wholeNumber(text)
                                             : VariantX(text));
    }
}
