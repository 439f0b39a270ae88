#include "engine/widget/CAtom.h"

#include "engine/widget/AtomView.h"
#include "platform/NotBuilt.h"

CAtom::CAtom() : m_oaProcessing(std::make_shared<CObArray>()), m_pAttrib(std::make_shared<Attrib>())
{
    m_oaProcessing->setSize(2);
    m_pAttrib->setTargetAtom(this);
}

CAtom::~CAtom() = default;

void CAtom::serialize(CArchiveX &)
{
    notBuilt("CAtom::serialize");
}

bool CAtom::copy(const CAtom *, int)
{
    notBuilt("CAtom::copy");
    return {};
}

void CAtom::setAttrib(const std::shared_ptr<Attrib> &)
{
    notBuilt("CAtom::setAttrib");
}

QString CAtom::getProperVar() const
{
    notBuilt("CAtom::getProperVar");
    return {};
}

QString CAtom::getRefProperVar() const
{
    notBuilt("CAtom::getRefProperVar");
    return {};
}

QString CAtom::getOperate() const
{
    notBuilt("CAtom::getOperate");
    return {};
}

CAtom *CAtom::getProperVarAtom(const QString &)
{
    notBuilt("CAtom::getProperVarAtom");
    return {};
}

GDIMgr *CAtom::getGDIManager() const
{
    notBuilt("CAtom::getGDIManager");
    return {};
}

void CAtom::setGDIManager(GDIMgr *)
{
    notBuilt("CAtom::setGDIManager");
}

void CAtom::setInformation(Information *)
{
    notBuilt("CAtom::setInformation");
}

void CAtom::setOrderAtom(OrderAtom *, bool)
{
    notBuilt("CAtom::setOrderAtom");
}

FormController *CAtom::getUIViewController() const
{
    notBuilt("CAtom::getUIViewController");
    return {};
}

int CAtom::getUIInterfaceOrientation() const
{
    notBuilt("CAtom::getUIInterfaceOrientation");
    return {};
}

void CAtom::setModelSize(const VxSize &)
{
    notBuilt("CAtom::setModelSize");
}

void CAtom::showWaitView()
{
    notBuilt("CAtom::showWaitView");
}

void CAtom::hideWaitView()
{
    notBuilt("CAtom::hideWaitView");
}

QString CAtom::getContentString(bool) const
{
    notBuilt("CAtom::getContentString");
    return {};
}

void CAtom::setContentString(const QString &, bool)
{
    notBuilt("CAtom::setContentString");
}

QString CAtom::getColumnContentString(const QString &, bool) const
{
    notBuilt("CAtom::getColumnContentString");
    return {};
}

bool CAtom::clearContent(bool, bool)
{
    notBuilt("CAtom::clearContent");
    return {};
}

QByteArray CAtom::getImageData() const
{
    notBuilt("CAtom::getImageData");
    return {};
}

bool CAtom::setExcelValue(const QList<QStringList> &, int, bool)
{
    notBuilt("CAtom::setExcelValue");
    return {};
}

void CAtom::showDataOnControl(const VxDataTable *)
{
    notBuilt("CAtom::showDataOnControl");
}

void CAtom::setRunmode()
{
    notBuilt("CAtom::setRunmode");
}

int CAtom::getRunmode() const
{
    notBuilt("CAtom::getRunmode");
    return {};
}
