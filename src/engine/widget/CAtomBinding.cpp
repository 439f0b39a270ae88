#include "engine/widget/CAtom.h"

#include "platform/NotBuilt.h"

CAtom *CAtom::findAtom(const QString &, const std::function<bool(CAtom *)> &) const
{
    notBuilt("CAtom::findAtom");
    return {};
}

CAtom *CAtom::findRefAtomWithClass(const QString &, const QString &, bool, bool) const
{
    notBuilt("CAtom::findRefAtomWithClass");
    return {};
}

CAtom *CAtom::getAtom(const AtomList *, int) const
{
    notBuilt("CAtom::getAtom");
    return {};
}

const AtomList *CAtom::getAtomList(const QString &, bool) const
{
    notBuilt("CAtom::getAtomList");
    return {};
}

QList<CAtom *> CAtom::getAllAtomList() const
{
    notBuilt("CAtom::getAllAtomList");
    return {};
}

const AtomList *CAtom::getAtomList() const
{
    notBuilt("CAtom::getAtomList");
    return {};
}

const AtomList *CAtom::getLoadFieldAtomList() const
{
    notBuilt("CAtom::getLoadFieldAtomList");
    return {};
}

const AtomList *CAtom::getAtomListInCurrentTabView() const
{
    notBuilt("CAtom::getAtomListInCurrentTabView");
    return {};
}

const AtomMap *CAtom::getProperVarMap(bool) const
{
    notBuilt("CAtom::getProperVarMap");
    return {};
}

CategoryList *CAtom::getCategoryList(bool) const
{
    notBuilt("CAtom::getCategoryList");
    return {};
}

OperateList *CAtom::getOperateList() const
{
    notBuilt("CAtom::getOperateList");
    return {};
}

bool CAtom::isDBIO() const
{
    notBuilt("CAtom::isDBIO");
    return {};
}

QString CAtom::getDBInfo(int) const
{
    notBuilt("CAtom::getDBInfo");
    return {};
}

int CAtom::getDBIndex() const
{
    notBuilt("CAtom::getDBIndex");
    return {};
}

int CAtom::getInsertMode() const
{
    notBuilt("CAtom::getInsertMode");
    return {};
}

void CAtom::setInsertMode(int)
{
    notBuilt("CAtom::setInsertMode");
}

QString CAtom::getFieldType(const QString &) const
{
    notBuilt("CAtom::getFieldType");
    return {};
}

QString CAtom::getFieldTypeWithTypeNum(int)
{
    notBuilt("CAtom::getFieldTypeWithTypeNum");
    return {};
}

int CAtom::loadRecord(int, AppSetting *)
{
    notBuilt("CAtom::loadRecord");
    return {};
}

int CAtom::saveOrDelete(int, AppSetting *, int)
{
    notBuilt("CAtom::saveOrDelete");
    return {};
}

QString CAtom::getExternalWhere(const QString &) const
{
    notBuilt("CAtom::getExternalWhere");
    return {};
}

QString CAtom::getExternalWhereForScroll() const
{
    notBuilt("CAtom::getExternalWhereForScroll");
    return {};
}

bool CAtom::fillDocInfo(CDocInfo *) const
{
    notBuilt("CAtom::fillDocInfo");
    return {};
}

void CAtom::occurEvent(int) const
{
    notBuilt("CAtom::occurEvent");
}

QString CAtom::getEventString(int)
{
    notBuilt("CAtom::getEventString");
    return {};
}

bool CAtom::makeAtomOperate()
{
    notBuilt("CAtom::makeAtomOperate");
    return {};
}

int CAtom::onRunOperate(int, int, bool)
{
    notBuilt("CAtom::onRunOperate");
    return {};
}

std::vector<std::shared_ptr<CAtom>> CAtom::collectRefAtom(const QString &) const
{
    notBuilt("CAtom::collectRefAtom");
    return {};
}

bool CAtom::callReference(const QString &, const std::vector<std::shared_ptr<CAtom>> &)
{
    notBuilt("CAtom::callReference");
    return {};
}
