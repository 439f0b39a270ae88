/*
 * The base of widgets: it loads and copies them, ties them to their form and puts their platform
 * control into the view. The design sits in m_pAttrib, which widgets may share and which may be
 * null; reads through it then fall back to an empty text, 0 or nullptr. The database, the order
 * list and the controller are reached through m_objDoc and are nullptr without a form. After
 * serialize or copy has filled a widget, setRunmode has initControl build what it shows, and
 * leaveForm cuts the ties again.
 */
#include "engine/widget/CAtom.h"

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "engine/widget/Information.h"
#include "engine/widget/bases/Bindatom.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/dialogs/VxModalView.h"
#include "platform/core/Device.h"
#include "platform/core/Turn.h"

CAtom::CAtom() : m_oaProcessing(std::make_shared<CObArray>()), m_pAttrib(std::make_shared<Attrib>())
{
    m_oaProcessing->setSize(2);
    m_pAttrib->setTargetAtom(this);
}

CAtom::~CAtom()
{
    leaveForm();
    if (m_pAttrib && m_pAttrib->getTargetAtom() == this)
        m_pAttrib->setTargetAtom(nullptr); // row copies and other users of the record may stay
}

// letGo runs this and the destructor runs it again later, so each step must bear a second call.
// The qualified name keeps a subclass's removeControl out, whose members are already gone when the
// destructor comes here.
void CAtom::leaveForm()
{
    if (m_objDoc)
        m_objDoc->forgetAtom(this);
    CAtom::removeControl();
    dropView();
}

void CAtom::letGo(CAtom *atom)
{
    // Takes ownership, so nobody else may own the widget by now. On the early return below it is
    // deleted at once.
    std::shared_ptr<CAtom> last(atom);
    // lock gives null once the last owner of the form is gone, so a form in destruction is not
    // brought back. Otherwise this reference keeps the form alive beyond the widget, whose
    // destructor may still call it.
    std::shared_ptr<ISerializeX> form = atom->m_objDoc ? atom->m_objDoc->weak_from_this().lock() : nullptr;
    if (!form)
        return; // the form is going itself, with all its widgets
    atom->leaveForm();
    atom->m_bHasLeft = true;
    plat::Turn::discard(std::move(last));
    plat::Turn::discard(std::move(form)); // after the widget
}

void CAtom::serialize(CArchiveX &archive)
{
    CObjectX::serialize(archive);
    m_rc = archive.toRectangle();
    m_original_rc = m_rc;
    m_szArc = VxSize(6, 6);
    m_pAttrib = archive.readObject<Attrib>();
    if (m_pAttrib)
        m_pAttrib->setTargetAtom(this);
    m_nOrder = archive.toInt();
    m_dwIndex = archive.toInt();
    m_dwScrollIndex = archive.toInt();
    m_iSQLIndex = archive.toInt();
    m_nVersion = archive.toInt();
    m_nScrIndex = archive.toUInt16();
    // Older forms hold no list here, and the one that the constructor made stays.
    if (archive.getVersion("__CAtom") >= 103)
        m_oaProcessing = archive.readObject<CObArray>();
}

bool CAtom::copy(const CAtom *source, CopyOption copyOption)
{
    if (!source)
        return false;
    // The form must be set first, since getDBMaster and joinOrder below work through it.
    m_objDoc = source->m_objDoc;
    m_rc = source->m_rc;
    m_nVersion = source->m_nVersion;
    m_nScrIndex = source->m_nScrIndex;
    setInformation(source->m_pInformation);

    // A row shares the record itself, so a change made through one row shows in the template and
    // in the other rows. The other options get a new record of the same class; if none can be
    // made, the source's record is shared there too.
    const std::shared_ptr<Attrib> own =
        copyOption != CopyOption::ForRow && source->m_pAttrib ? newOfSameClass(*source->m_pAttrib) : nullptr;
    m_pAttrib = own ? own : source->m_pAttrib; // a shared record goes on pointing at the template
    if (own) {
        own->setTargetAtom(this);
        own->assignCopy(source->m_pAttrib.get(), copyOption);
    }

    if (copyOption != CopyOption::DesignOnly && getDBMaster() && getScrollAtom())
        m_dwIndex = source->m_dwIndex;
    if (copyOption == CopyOption::ForRow) {
        m_nOrder = source->m_nOrder;
        m_oaProcessing = source->m_oaProcessing;
    }
    m_pReceiveAtom = source->m_pReceiveAtom;
    joinOrder();
    m_original_rc = source->m_original_rc;
    m_szArc = source->m_szArc;
    return true;
}

void CAtom::setAttrib(const std::shared_ptr<Attrib> &attrib)
{
    m_pAttrib = attrib;
    // A record that has a target keeps it, so a widget that merely shares the record does not take
    // it from its template.
    if (attrib && !attrib->getTargetAtom())
        attrib->setTargetAtom(this);
}

QString CAtom::getProperVar() const
{
    return m_pAttrib ? m_pAttrib->getProperVar() : "";
}

QString CAtom::getRefProperVar() const
{
    return m_pAttrib ? m_pAttrib->getRefProperVar() : "";
}

QString CAtom::getOperate() const
{
    return m_pAttrib ? m_pAttrib->getOperate() : "";
}

CAtom *CAtom::getProperVarAtom(const QString &name)
{
    return name == getProperVar() ? this : nullptr;
}

// The form

void CAtom::setDocument(VudirERer *document)
{
    m_objDoc = document;
    if (document)
        return;
    m_pInformation = nullptr; // belongs to the form, as the next one does
    setGDIManager(nullptr);
}

AppSetting *CAtom::appSetting() const
{
    return m_objDoc ? m_objDoc->appSetting() : nullptr;
}

QString CAtom::pathInApp(const QString &relativePath) const
{
    return appSetting() ? AppManager::getAbsolutePath(appSetting()->appId(), relativePath) : "";
}

DBMaster *CAtom::getDBMaster() const
{
    return m_objDoc ? m_objDoc->getDBMaster() : nullptr;
}

GDIMgr *CAtom::getGDIManager() const
{
    return m_pAttrib ? m_pAttrib->getGDIManager() : nullptr;
}

void CAtom::setGDIManager(GDIMgr *manager)
{
    if (m_pAttrib)
        m_pAttrib->setGDIManager(manager);
}

void CAtom::setInformation(Information *information)
{
    if (m_pInformation)
        m_pInformation->releaseRef();
    m_pInformation = information;
    if (information)
        information->addRef();
}

OrderAtom *CAtom::getOrderAtom() const
{
    return m_objDoc ? m_objDoc->getOrderAtom() : nullptr;
}

void CAtom::joinOrder()
{
    // The search keeps a widget from entering the order twice, for example when copy runs on it
    // again.
    if (OrderAtom *order = getOrderAtom(); order && order->find(this) == -1)
        order->addTail(this);
}

FormController *CAtom::getUIViewController() const
{
    return m_objDoc ? m_objDoc->getUIViewController() : nullptr;
}

plat::Controller *CAtom::screen() const
{
    FormController *form = getUIViewController();
    return form ? form->screen() : nullptr;
}

plat::View *CAtom::screenView() const
{
    return screen() ? VxModalView::placeFor(*screen()) : nullptr;
}

int CAtom::getUIInterfaceOrientation() const
{
    if (const FormController *controller = getUIViewController())
        return controller->viewOrientation();
    return plat::Device::current().landscape ? 3 : 1;
}

void CAtom::setModelSize(const VxSize &size)
{
    if (FrameAttrib *frame = m_objDoc ? m_objDoc->getFrameAttrib() : nullptr)
        frame->setFrameSize(size);
}

void CAtom::showWaitView()
{
    if (FormController *controller = getUIViewController())
        controller->showWaitView();
}

void CAtom::hideWaitView()
{
    if (FormController *controller = getUIViewController())
        controller->hideWaitView();
}

// The value: widget classes have one

QString CAtom::getContentString(bool) const
{
    return "";
}

void CAtom::setContentString(const QString &, bool) {}

QString CAtom::getColumnContentString(const QString &, bool) const
{
    return "";
}

bool CAtom::clearContent(bool, bool)
{
    return true;
}

QByteArray CAtom::getImageData() const
{
    return {};
}

bool CAtom::setExcelValue(const QList<QStringList> &, int, bool)
{
    return false;
}

void CAtom::showDataOnControl(const VxDataTable *) {}

// Life

void CAtom::setRunmode()
{
    // The mode is set before initControl, which can then ask getRunmode. In a shared record it
    // holds for all widgets that share it.
    if (m_pAttrib)
        m_pAttrib->setAtomRunMode(1);
    initControl();
}

void CAtom::close()
{
    // Set first, so that whatever closeAtom runs already finds the widget closed.
    m_bClosed = true;
    closeAtom();
}

int CAtom::getRunmode() const
{
    return m_pAttrib ? m_pAttrib->atomRunMode() : 0;
}

bool CAtom::setControl(std::unique_ptr<plat::View> control)
{
    // The old control goes before the tests, so after an answer of false the widget has none, and
    // the new one is deleted with its unique_ptr. After true the view owns the control and
    // m_pControl merely points at it.
    removeControl();
    plat::View *view = getAtomView();
    if (!view || isShownByCopies(*this))
        return false;
    m_pControl = control.get();
    // normalized gives a rectangle with swapped edges a positive width and height.
    m_pControl->setFrame(getRectangle().getRect().normalized());
    // From percent to a scale of 0 to 1: 40 becomes 0.4. Without a record the control is opaque.
    m_pControl->setAlpha(m_pAttrib ? m_pAttrib->getOpacity() / 100.0 : 1);
    m_pControl->setHidden(isControlHidden());
    view->insert(control.release());
    refresh();
    return true;
}

void CAtom::removeControl()
{
    if (m_pControl)
        m_pControl->remove();
    // Cleared so that a second call, as from leaveForm after an earlier removal, does nothing.
    m_pControl = nullptr;
}

// A widget hidden by its record stays so wherever it stands. Any other is hidden when it lies
// outside the form, unless canMoveOutOfBound allows that.
bool CAtom::isControlHidden() const
{
    return (m_pAttrib && m_pAttrib->isHidden()) || (!isContainedAtomInView() && !canMoveOutOfBound());
}
