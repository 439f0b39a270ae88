#include "engine/document/FormMembers.h"

#include "engine/animation/AnimationManager.h"
#include "engine/animation/EmphasisAnimationManager.h"
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/data/DBMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/database/CTransXMgr.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/database/RequestInfo.h"
#include "engine/document/FollowingRecords.h"
#include "engine/document/FormEvents.h"
#include "engine/document/FormRecords.h"
#include "engine/document/FormTransaction.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/document/page/VxUIView.h"
#include "engine/roles/FormController.h"
#include "engine/roles/PageTurner.h"
#include "engine/roles/RowScroll.h"
#include "engine/script/ScriptError.h"
#include "engine/script/objects/CTransXServer.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/MemberId.h"
#include "foundation/graphics/GDIMgr.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"
#include "platform/core/Device.h"
#include "platform/scroll/ScrollView.h"

namespace {

// "There is no such widget". Logs are searched for both spellings.
constexpr char NothingToRead[] = "[%1] 해당 아톰이 존재하지 않습니다.";
constexpr char NothingToChange[] = "[%1] 해당 아통이 존재하지 않습니다.";

[[noreturn]] void failNoWidget(const char *text, const QString &name)
{
    VxLog::error(QString(text).arg(name));
    throw ScriptError("");
}

// The argument, or what counts when the script leaves it out.
int argument(const CVarArrayX &args, int index, int missing)
{
    return args.argCount() < index ? missing : args[index].toInt();
}

// A flag counts as set when the script leaves it out.
bool flag(const CVarArrayX &args, int index)
{
    return args.argCount() < index || args[index].toBool();
}

// Without a row, the value of a widget in a list is that of the selected one.
CAtom *holderOf(CAtom *atom, int propertyId)
{
    return propertyId == 0 || propertyId == MemberId::Value ? atomInSelectedRow(atom) : atom;
}

} // namespace

// The number that all classes share comes second; the first one is the form's own.
const ScriptMember<FormMembers> FormMembers::s_members[] = {
    {1, 252, &FormMembers::get_Property, &FormMembers::set_Property},          // holds nothing
    {3, 254, &FormMembers::get_Property, &FormMembers::set_Property},          // saves run in a transaction
    {4, 255, &FormMembers::get_Property, &FormMembers::set_Property},          // the transaction
    {9, 260, &FormMembers::get_FormProperty, &FormMembers::set_FormProperty},  // holds nothing
    {13, 263, &FormMembers::get_ViewProperty, &FormMembers::set_ViewProperty}, // page colour
    {15, 265, nullptr, &FormMembers::set_ViewProperty},                        // page picture
    {29, 257, &FormMembers::get_FormProperty, &FormMembers::set_FormProperty}, // form name
    {71, 561, &FormMembers::get_Property, &FormMembers::set_Property},         // busy indicator
    {78, 843, nullptr, &FormMembers::set_KeepScreenOn},
    {80, 856, nullptr, &FormMembers::set_StatusBarColor},
    {81, 488, &FormMembers::get_ScrollPositionProperty, &FormMembers::set_ScrollPositionProperty},
};

const ScriptAction<FormMembers> FormMembers::s_actions[] = {
    {16, 233, &FormMembers::raw_Action},                 // close
    {17, 267, &FormMembers::raw_Action},                 // timer
    {21, 271, &FormMembers::raw_Action},                 // empty the pages, with a line in the log
    {23, 273, &FormMembers::raw_Action},                 // empty the pages
    {25, 274, &FormMembers::raw_UserDefineSql},          // change a part of a query
    {26, 275, &FormMembers::raw_UserDefineSql},          // the text of a query
    {58, 346, &FormMembers::raw_Action},                 // load each record of the form
    {69, 802, &FormMembers::raw_StructDataQuery},        // run a structured-data query
    {72, 200, &FormMembers::raw_Action},                 // turn to a page of the book
    {73, 564, &FormMembers::raw_PlayAnimation},          // start an animation
    {74, 565, &FormMembers::raw_StopAnimation},          // stop an animation
    {81, 488, &FormMembers::get_ScrollPositionProperty}, // scroll to a widget
};

FormMembers::FormMembers(VudirERer &document) : m_document(document), m_queries(document) {}

// By script index

ScriptResult FormMembers::getProperty(int index, int propertyId, VariantX &value)
{
    if (propertyId == -1)
        return ScriptResult::NotServed;
    if (index == -1)
        return getPropertyWithPropertyID(propertyId, {}, value);
    CAtom *atom = m_document.getAtomFromScriptId(index);
    return atom ? atom->getProperty(propertyId, {}, value) : ScriptResult::Done;
}

ScriptResult FormMembers::setProperty(int index, int propertyId, const CVarArrayX &args, const VariantX &value)
{
    if (propertyId == -1)
        return ScriptResult::NotServed;
    if (index == -1)
        return setPropertyWithPropertyId(propertyId, args, value);
    CAtom *atom = m_document.getAtomFromScriptId(index);
    if (!atom)
        return ScriptResult::Done;
    return atom->isScrollBinded() ? atom->getRowScroll()->setPropertyAllRow(atom, propertyId, args, value)
                                  : atom->setProperty(propertyId, args, value);
}

ScriptResult FormMembers::action(int index, int propertyId, const CVarArrayX &args, VariantX &value)
{
    if (propertyId == -1)
        return ScriptResult::NotServed;
    if (index == -1)
        return actionWithPropertyId(propertyId, args, value);
    CAtom *atom = m_document.getAtomFromScriptId(index);
    if (!atom)
        return ScriptResult::Done;
    return atom->isScrollBinded() ? atom->getRowScroll()->actionAllRow(atom, propertyId, args, value)
                                  : atom->action(propertyId, args, value);
}

// By name

struct FormMembers::Cell
{
    QString name;
    std::optional<int> row;
};

FormMembers::Cell FormMembers::cellOf(const QString &name) const
{
    const qsizetype open = name.indexOf('[');
    const qsizetype close = name.indexOf(']', open);
    if (open < 1 || close < open)
        return {name, {}};
    bool isNumber = false;
    const int row = name.mid(open + 1, close - open - 1).toInt(&isNumber);
    return {name.left(open), m_document.getRealIndex(isNumber ? row : -1)};
}

ScriptResult FormMembers::getPropertyWithObjName(const QString &name, int propertyId, VariantX &value)
{
    if (name.isEmpty() || propertyId == -1)
        return ScriptResult::NotServed;
    const Cell cell = cellOf(name);
    CAtom *atom = m_document.getAtomFromName(cell.name);
    if (!atom || (cell.row && !atom->getRowScroll()))
        failNoWidget(NothingToRead, name);
    if (!cell.row)
        return holderOf(atom, propertyId)->action(propertyId, {}, value);
    readCell(*atom->getRowScroll(), cell, propertyId, value);
    return ScriptResult::Done;
}

void FormMembers::readCell(RowScroll &scroll, const Cell &cell, int propertyId, VariantX &value)
{
    if (scroll.isBindAtomAction(propertyId))
        scroll.bindAtomAction(cell.name, *cell.row, propertyId, value);
    else
        scroll.getCellProperty(cell.name, *cell.row, propertyId, value);
}

ScriptResult FormMembers::setPropertyWithObjName(const QString &name, int propertyId, const CVarArrayX &args,
                                                 const VariantX &value)
{
    if (name.isEmpty() || propertyId == -1)
        return ScriptResult::NotServed;
    Cell cell = cellOf(name);
    if (!cell.row && propertyId == 0 && args.argCount() == 1)
        cell.row = m_document.getRealIndex(args[1].toInt());
    CAtom *atom = m_document.getAtomFromName(cell.name);
    if (!atom || (cell.row && !atom->getRowScroll()))
        failNoWidget(NothingToChange, name);
    if (!cell.row)
        return holderOf(atom, propertyId)->setProperty(propertyId, args, value);
    RowScroll &scroll = *atom->getRowScroll();
    scroll.setCellPropertyMode();
    scroll.cellPropertyChange(cell.name, *cell.row, propertyId, value);
    return ScriptResult::Done;
}

ScriptResult FormMembers::actionWithString(const QString &name, int propertyId, const CVarArrayX &args, VariantX &value)
{
    VxLog::debug(QStringLiteral("wPropId : %1").arg(propertyId));
    if (name.isEmpty())
        return ScriptResult::NotServed;
    CAtom *atom = m_document.getAtomByVaName(name);
    Cell cell{name, {}};
    if (atom) {
        propertyId = qMax(propertyId, 0);
        if (propertyId != 0 || args.argCount() != 1)
            return holderOf(atom, propertyId)->action(propertyId, args, value);
        cell.row = m_document.getRealIndex(args[1].toInt());
    } else if (propertyId == -1) {
        const QString function = name.startsWith('@') ? name : '@' + name;
        return m_document.callMsgHandler(function, args, value) ? ScriptResult::Done : ScriptResult::NotServed;
    } else {
        cell = cellOf(name);
        atom = cell.row ? m_document.getAtomFromName(cell.name) : nullptr;
        if (!atom)
            failNoWidget(NothingToChange, name);
    }
    if (*cell.row < 0)
        return atom->action(propertyId, args, value);
    if (!atom->getRowScroll())
        failNoWidget(NothingToChange, name);
    readCell(*atom->getRowScroll(), cell, propertyId, value);
    return ScriptResult::Done;
}

// The form itself

ScriptResult FormMembers::getPropertyWithPropertyID(int propertyId, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, propertyId, args, value);
}

ScriptResult FormMembers::setPropertyWithPropertyId(int propertyId, const CVarArrayX &args, const VariantX &value)
{
    VxLog::debug(QStringLiteral("setPropertyWirhPropertyId - wPropId : %1").arg(propertyId));
    return writeMember(*this, s_members, propertyId, args, value);
}

ScriptResult FormMembers::actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value)
{
    VxLog::debug(QStringLiteral("actionWithPropertyId wPropId : %1").arg(propertyId));
    switch (propertyId) { // four numbers that run a query of the form
    case 11:              // unlike its long number it leaves the transaction open on a server that speaks JSON
    case 225:
    case 54:
    case 763: {
        const ScriptResult result = raw_UserDefineSql(propertyId == 11 ? 225 : 763, args, value);
        m_document.events().callSearchEndMessage(-1, 1, -1);
        return result;
    }
    }
    const ScriptAction<FormMembers> *row = findMember(s_actions, propertyId);
    return row ? (this->*row->run)(row->id, args, value) : ScriptResult::NotServed;
}

ScriptResult FormMembers::get_Property(int id, const CVarArrayX &, VariantX &value)
{
    if (id == 254) {
        value.setValueWithInt(m_document.canTrans());
    } else if (id == 561) {
        value.setValueWithBool(m_document.activityIndicator());
    } else if (id == 255 && m_document.getDBMaster()) {
        const auto server = std::make_shared<CTransXServer>(&m_document);
        server->setTransXMgr(m_document.getDBMaster()->sharedTransXMgr());
        value.setValueWithCObjectX(server);
    }
    return ScriptResult::Done;
}

ScriptResult FormMembers::set_Property(int id, const CVarArrayX &, const VariantX &value)
{
    VxLog::debug(QStringLiteral("wPropId : %1").arg(id));
    if (id == 254) {
        setCanTrans(value.toBool());
    } else if (id == 561) {
        m_document.setActivityIndicator(value.toBool());
    } else if (id == 255) {
        auto *server = value.objectAs<CTransXServer>();
        CTransXMgr *transaction = server && server->isValidServer() ? server->getTransXMgr() : nullptr;
        DBMaster *master = m_document.getDBMaster();
        if (transaction && master && master->getTransXMgr() != transaction)
            master->setTransXMgr(server->sharedTransXMgr());
    }
    return ScriptResult::Done;
}

void FormMembers::setCanTrans(bool can)
{
    AppSetting *setting = m_document.appSetting();
    FormTransaction(m_document).onAutoTransCommit();
    m_document.setCanTrans(can);
    DataSourceInfo *source = setting ? setting->getDataSourceInfoWithDBIndex(1) : nullptr;
    if (source && !setting->isJSONServer())
        DbHandler(setting).executeTransactionService(can ? "SetCanTransaction" : "SetCannotTransaction", *source,
                                                     RequestInfo(m_document.modelUID(), m_document.getFormTitle()));
}

ScriptResult FormMembers::get_FormProperty(int id, const CVarArrayX &, VariantX &value)
{
    const FrameAttrib *frame = m_document.getFrameAttrib();
    if (!frame)
        return ScriptResult::NoRecord;
    if (id == 257)
        value.setValueWithString(frame->name());
    return ScriptResult::Done;
}

ScriptResult FormMembers::set_FormProperty(int id, const CVarArrayX &, const VariantX &value)
{
    VxLog::debug(QStringLiteral("set_FormProperty - wPropId : %1").arg(id));
    FrameAttrib *frame = m_document.getFrameAttrib();
    if (!frame)
        return ScriptResult::NoRecord;
    if (id == 257)
        frame->setName(value.toStringX());
    return ScriptResult::Done;
}

ScriptResult FormMembers::get_ViewProperty(int, const CVarArrayX &, VariantX &value)
{
    const LightDMTView *page = m_document.getFirstView();
    if (!page || !page->getViewAttrib())
        return ScriptResult::NoRecord;
    value.setValueWithInt(page->getViewAttrib()->getViewColor().toArgb());
    return ScriptResult::Done;
}

ScriptResult FormMembers::set_ViewProperty(int id, const CVarArrayX &, const VariantX &value)
{
    VxLog::debug(QStringLiteral("set_ViewProperty - wPropId : %1").arg(id));
    const LightDMTView *page = m_document.getFirstView();
    if (!page || !page->getViewAttrib())
        return ScriptResult::NoRecord;
    if (id == 265) {
        if (value.toStringX().isEmpty())
            return ScriptResult::NoRecord;
        setBackgroundImage(value.toStringX());
        return ScriptResult::Done;
    }
    const Color color(value.toInt());
    page->getViewAttrib()->setViewColor(color);
    if (plat::View *view = page->getUIView())
        view->setBackground(color.getColor());
    const AppSetting *setting = m_document.appSetting();
    if (setting && setting->vColor() && m_document.getUIViewController())
        m_document.getUIViewController()->setMarginViewColor();
    return ScriptResult::Done;
}

void FormMembers::setBackgroundImage(const QString &text)
{
    const AppSetting *setting = m_document.appSetting();
    const QString path = setting ? AppManager::getAbsolutePath(setting->appId(), text) : QString();
    if (!FileLib::exists(path) || !m_document.getGDIManager())
        return;
    const auto image = std::make_shared<ObjectImage>();
    image->setImagePath(path);
    m_document.getFirstView()->getViewAttrib()->setImageKey(m_document.getGDIManager()->getKeyFromImage(image));
    if (auto *view = dynamic_cast<VxUIView *>(m_document.getUIView(0)))
        view->drawBackgroundProperty();
}

ScriptResult FormMembers::set_KeepScreenOn(int id, const CVarArrayX &, const VariantX &value)
{
    VxLog::debug(QStringLiteral("wPropId : %1").arg(id));
    const bool isOn = value.toBool();
    if (FrameAttrib *frame = m_document.getFrameAttrib())
        frame->setKeepScreenOn(isOn); // for when the form comes back from under another one
    plat::Device::current().screenStaysOn = isOn;
    plat::Device::changed();
    VxLog::info(QString("화면켜짐유지 상태: %1").arg(isOn ? "ON" : "OFF"));
    return ScriptResult::Done;
}

ScriptResult FormMembers::set_StatusBarColor(int id, const CVarArrayX &, const VariantX &value)
{
    VxLog::debug(QStringLiteral("wPropId : %1").arg(id));
    if (FormController *controller = m_document.getUIViewController())
        controller->setStatusBarBackgroundColor(Color(value.toInt()));
    return ScriptResult::Done;
}

// Scrolling

ScriptResult FormMembers::get_ScrollPositionProperty(int, const CVarArrayX &args, VariantX &value)
{
    FormController *controller = m_document.getUIViewController();
    const plat::ScrollView *scroll = controller ? controller->scrollView() : nullptr;
    if (!scroll)
        return ScriptResult::Done;
    if (args.argCount() > 0)
        scrollTo(heightOf(args));
    else
        value.setValueWithDouble(scroll->offset().y() / controller->initialScale());
    return ScriptResult::Done;
}

// Where the form has to stand to show the widget that the script names, in units of the form.
double FormMembers::heightOf(const CVarArrayX &args) const
{
    static constexpr int toTop = 1095;
    static constexpr int toBottom = 1096;
    const int alignment = argument(args, 2, 0);
    const QString name = args[1].toStringX();
    for (const CAtom *atom : m_document.getAllChildren()) {
        const Attrib *attrib = atom->getAttrib();
        if (!attrib || attrib->getProperVar() != name)
            continue;
        const VxRectangle rect = atom->getOriginalRectangle();
        const plat::View *view = atom->getAtomView();
        const plat::View *page = m_document.getUIView(0);
        // On a tab page, in a list, or pushed down by another widget, a widget stands lower than it was loaded.
        const double top = view && page ? view->map({0, 0}, page).y() : rect.Top();
        if (alignment == toBottom)
            return top + rect.Height();
        return alignment == 0 || alignment == toTop ? top : 0;
    }
    return 0;
}

void FormMembers::scrollTo(double height)
{
    FormController *controller = m_document.getUIViewController();
    plat::ScrollView *scroll = controller ? controller->scrollView() : nullptr;
    if (!scroll)
        return;
    const QPointF wanted(scroll->offset().x(), height * controller->initialScale());
    scroll->setOffset(scroll->inside(wanted)); // the last part of a form stays at the lower edge
}

ScriptResult FormMembers::set_ScrollPositionProperty(int id, const CVarArrayX &, const VariantX &value)
{
    VxLog::debug(QStringLiteral("wPropId : %1").arg(id));
    const FrameAttrib *frame = m_document.getFrameAttrib();
    const double last = frame ? frame->getFrameSize().Height() : 0;
    scrollTo(qMin(value.toDouble(), last));
    return ScriptResult::Done;
}

// Actions

ScriptResult FormMembers::raw_Action(int id, const CVarArrayX &args, VariantX &value)
{
    switch (id) {
    case 233:
        m_document.closeModel();
        return ScriptResult::NotServed;
    case 267:
        return setTimer(args);
    case 271:
        if (args.argCount() >= 2)
            VxLog::info(QString("vudirERer:raw_Action(271) - %1 %2").arg(args[1].toInt()).arg(args[2].toInt()));
        return clearScreen(args);
    case 273:
        return clearScreen(args);
    case 346:
        for (const MultiList &record : m_document.searchLoadFieldArray()) {
            const auto isInList = [](const CAtom *atom) { return atom->getScrollAtom() != nullptr; };
            if (!record.isEmpty() && std::none_of(record.begin(), record.end(), isInList))
                value.setValueWithInt(m_document.DBIO(true, RecordOperation::Load, record.getTail(), record.getTail()));
        }
        return ScriptResult::Done;
    case 200: {
        const int least = argument(args, 1, 1);
        const QString text = args.argCount() < 1 ? "1" : args[1].toStringX();
        const int page = Kiss::toInt32(QString(text).remove("page"));
        VxLog::debug("string page : " + text);
        VxLog::debug(QStringLiteral("int page : %1").arg(page));
        const FormController *controller = m_document.getUIViewController();
        if (PageTurner *book = controller ? controller->pPageManager() : nullptr)
            book->moveToPage(qMax(least, page));
        return ScriptResult::Done;
    }
    default:
        return ScriptResult::NotServed;
    }
}

// Arguments: start or end, the number of the timer, milliseconds.
ScriptResult FormMembers::setTimer(const CVarArrayX &args)
{
    static constexpr int start = 1101;
    static constexpr double usualInterval = 1000;
    if (args.argCount() < 2)
        return ScriptResult::BadArguments;
    const int timerId = args[2].toInt();
    if (args[1].toInt() == start) {
        m_document.scriptSetTimer(timerId, args.argCount() < 3 ? usualInterval : args[3].toDouble());
        VxLog::debug("시간이벤트 설정"); // "timer set"
    } else {
        m_document.scriptKillTimer(timerId);
        VxLog::debug("시간이벤트 해제"); // "timer ended"
    }
    return ScriptResult::Done;
}

// Arguments: the page or -1, a flag without effect, whether the key goes too, whether inputs of lookup popups do.
ScriptResult FormMembers::clearScreen(const CVarArrayX &args)
{
    if (args.isEmpty()) // not even a count
        return ScriptResult::BadArguments;
    const int option =
        (flag(args, 3) ? LightDMTView::ClearLoadFields : 0) | (flag(args, 4) ? LightDMTView::ClearPopupInputs : 0);
    const int page = argument(args, 1, -1);
    int keys = 0, emptiedKeys = 0; // pages that show a key
    for (int i = 0; i < int(m_document.getViewList().size()); ++i) {
        LightDMTView *view = m_document.getView(i);
        const bool isMeant = page == -1 || page == i, hasKey = !view->getLoadFieldAtomList()->isEmpty();
        keys += hasKey;
        emptiedKeys += hasKey && isMeant;
        if (isMeant)
            view->emptyAtomList(nullptr, option);
    }
    // What is entered now would be lost as a change of a record without key.
    if ((option & LightDMTView::ClearLoadFields) && emptiedKeys > 0 && emptiedKeys == keys)
        FollowingRecords(&m_document).beginInsert();
    return ScriptResult::Done;
}

ScriptResult FormMembers::raw_UserDefineSql(int id, const CVarArrayX &args, VariantX &value)
{
    return m_queries.raw_UserDefineSql(id, args, value);
}

ScriptResult FormMembers::raw_StructDataQuery(int, const CVarArrayX &args, VariantX &value)
{
    return m_queries.raw_StructDataQuery(args, value);
}

ScriptResult FormMembers::raw_PlayAnimation(int, const CVarArrayX &args, VariantX &)
{
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    if (const QString name = args[1].toStringX(); !name.isEmpty()) {
        m_document.animationManager()->playWithTriggerAnimationName(name);
        // Outside books both have the same list, and the animation would start twice.
        if (m_document.emphasisManager()->aniList() != m_document.animationManager()->aniList())
            m_document.emphasisManager()->playWithTriggerAnimationName(name);
    }
    return ScriptResult::Done;
}

ScriptResult FormMembers::raw_StopAnimation(int, const CVarArrayX &args, VariantX &)
{
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    if (const QString name = args[1].toStringX(); !name.isEmpty()) {
        m_document.animationManager()->stopWithTriggerAnimationName(name);
        m_document.emphasisManager()->stopWithTriggerAnimationName(name);
    }
    return ScriptResult::Done;
}
