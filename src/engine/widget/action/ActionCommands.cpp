// The built-in actions of a button, and its members for scripts.

#include "engine/data/DBMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/document/FollowingRecords.h"
#include "engine/document/FormRecords.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/AnimationGroup.h"
#include "engine/roles/CourseStudy.h"
#include "engine/roles/DataList.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/Events.h"
#include "engine/widget/Information.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/action/Action.h"
#include "engine/widget/action/ActionType.h"
#include "engine/widget/bases/Touch.h"
#include "engine/widget/bases/Virtual.h"
#include "foundation/dialogs/VxAlertView.h"
#include "foundation/graphics/ObjectImage.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/ScrollView.h"

#include <QHash>
#include <QScopeGuard>

namespace {

QHash<int, Action::Job> &jobs()
{
    static QHash<int, Action::Job> all;
    return all;
}

bool isBrowse(const CAtom *atom)
{
    return isA(atom, AtomKind::Browse);
}

} // namespace

void Action::setJob(int type, Job job)
{
    jobs()[type] = job;
}

void Action::runJob(int type)
{
    if (const Job job = jobs().value(type))
        job(*this);
    else
        VxLog::error(QStringLiteral("Button %1: nothing here does action %2").arg(getProperVar()).arg(type));
}

void Action::runCommand(int type)
{
    switch (type) {
    case ActionType::Close:
    case ActionType::CloseUnasked:
        onReturnParent();
        break;
    case ActionType::New:
        if (m_pInformation)
            m_pInformation->onButtonAction(type);
        break;
    case ActionType::Save:
        onSaveOrDelete(type);
        break;
    case ActionType::Delete:
        if (onSaveOrDelete(type) != -1 && m_objDoc)
            m_objDoc->records().loadPresentDay();
        break;
    case ActionType::SaveAndClose:
        if (onSaveOrDelete(type) != -1)
            onReturnParent();
        break;
    case ActionType::Previous:
        onPrevNextRecord(RecordOperation::Previous);
        break;
    case ActionType::Next:
        onPrevNextRecord(RecordOperation::Next);
        break;
    case ActionType::Search:
        onBrowseSearch();
        break;
    case ActionType::ChartScreen:
        onChartProc();
        break;
    case ActionType::OpenForm:
        onFormView();
        break;
    case ActionType::DrawChart:
        onChartDraw();
        break;
    case ActionType::Filter:
    case ActionType::FilterToo:
        onBrowseFilter();
        break;
    case ActionType::RunAtom:
        atomExcute();
        break;
    case ActionType::CourseStudy:
        onActionCourseStudy();
        break;
    case ActionType::ExportCsv:
    case ActionType::ImportCsv:
    case ActionType::Map:
    case ActionType::InputLink:
    case ActionType::ReadCode:
    case ActionType::Camera:
    case ActionType::TalkMessage:
    case ActionType::OpenUrl:
    case ActionType::Share:
    case ActionType::PostalCode:
    case ActionType::Contact:
        runJob(type);
        break;
    }
}

// The built-in actions

void Action::onReturnParent()
{
    const auto *attrib = getAttrib<ActionAttrib>();
    if (!m_objDoc)
        return;
    if (attrib && attrib->isSendToParent() && attrib->isFormInput())
        m_objDoc->closeModel(collectRefAtom(getRefProperVar()));
    else
        m_objDoc->closeModel();
}

int Action::onSaveOrDelete(int type, const std::function<void()> &failed)
{
    if (type == ActionType::Delete)
        return onDelete();
    if (type != ActionType::Save && type != ActionType::SaveAndClose)
        return -1;
    const int result = onSaveEdit();
    if (result == -1 && failed)
        failed();
    if (!m_pInformation || m_pInformation->processEvent(Processing::Before, FormEvent::Save) != Processing::Cancelled) {
        onCallMsgHandler(FormEvent::Save, CVarArrayX::arguments({result}));
        processEvent(Processing::After, FormEvent::Save);
    }
    return result;
}

int Action::onFormView()
{
    auto *attrib = getAttrib<ActionAttrib>();
    if (!attrib)
        return 0;
    const QString page = StringLib::digits(getValueWithProperty(attrib->BookPageNumber()));
    if (Kiss::toInt32(page) >= 1)
        attrib->setModelName(attrib->modelName().section(QStringLiteral("&&"), 0, 0) + "&&" + page);

    if (attrib->isFormInput())
        return callReference(attrib->modelName(), collectRefAtom(getRefProperVar()));
    const QString target = getRefProperVar().isEmpty() ? getProperVar() : getRefProperVar();
    if (attrib->isFormSearch()) {
        CAtom *atom = findAtom(target, isBrowse);
        DataList *list = atom ? atom->asDataList() : nullptr;
        return list && list->openDetailForm(attrib->modelName());
    }
    if (attrib->isFormPopup()) {
        auto *popup = dynamic_cast<Virtual *>(findAtom(target, [](const CAtom *atom) { return atom->isBindPopup(); }));
        if (!popup)
            return 0;
        QStringList values;
        for (const CAtom *atom : popup->getBindedAtom()) {
            if (dynamic_cast<const Touch *>(atom))
                values.append(atom->isScrollBinded()
                                  ? atom->getRowScroll()->getData(rowIndex(), atom->getProperVar(), false)
                                  : atom->getContentString(false));
        }
        popup->onFormView(values.join(QStringLiteral("$$")));
    }
    return 0;
}

void Action::onChartProc()
{
    CAtom *atom = m_objDoc ? m_objDoc->getAtomByVaName(getRefProperVar()) : nullptr;
    const DataList *list = atom && isBrowse(atom) ? atom->asDataList() : nullptr;
    if (!list)
        return;
    if (list->checkChartCanMake())
        runJob(ActionType::ChartScreen);
    else
        VxAlertView::showSimpleAlertViewWithTitle("", plat::Bundle::text("Not possible to draw chart"),
                                                  plat::Bundle::text("OK"));
}

void Action::onBrowseFilter()
{
    CAtom *atom = findAtom(getProperVar(), isBrowse);
    DataList *list = atom ? atom->asDataList() : nullptr;
    if (list && !list->isTree())
        list->showBrowseFilterView();
}

bool Action::atomExcute()
{
    if (getRefProperVar().isEmpty()) {
        // "no widget to run is named"
        VxLog::info(QStringLiteral("[Action] atomExcute : 아톰실행 기능을 할 아톰이 기입되어있지 않습니다."));
        return false;
    }
    CAtom *atom = atomBeside(*this, getRefProperVar());
    if (!atom) {
        // "the widget to run was not found"
        VxLog::info(QStringLiteral("[Action] atomExcute : 아톰실행 기능을 할 아톰을 찾지 못했습니다."));
        return false;
    }
    return atom->actionAtomExecute(this);
}

bool Action::onActionCourseStudy()
{
    VxLog::info(QStringLiteral("이수체크")); // "check of completion"
    CourseStudy *course = m_objDoc ? m_objDoc->courseManager() : nullptr;
    return course && course->executeCourseStudy(this);
}

// Scripts

const ScriptMember<Action> Action::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &Action::get_LabelProperty, &Action::set_LabelProperty},
    {2, 276, &Action::get_ButtonProperty, &Action::set_ButtonProperty}, // job level
    {3, 277, &Action::get_ButtonProperty, &Action::set_ButtonProperty}, // document level
    {4, 278, &Action::get_ButtonProperty, &Action::set_ButtonProperty}, // group level
    {5, MemberId::Title, &Action::get_LabelProperty, &Action::set_LabelProperty},
    {7, MemberId::Picture, &Action::get_LabelProperty, &Action::set_LabelProperty},
    {13, MemberId::Hidden, &Action::get_GdiProperty, &Action::set_GdiProperty},
    {15, MemberId::Disabled, &Action::get_GdiProperty, &Action::set_ButtonProperty},
    {17, MemberId::Font, &Action::get_GdiProperty, &Action::set_GdiProperty},
    {18, MemberId::VariableName, &Action::get_RefProperty, nullptr},
    {19, MemberId::ReferenceVariable, &Action::get_RefProperty, &Action::set_RefProperty},
    {20, MemberId::FormName, &Action::get_RefProperty, &Action::set_RefProperty},
    {22, MemberId::Width, &Action::get_AtomProperty, &Action::set_AtomProperty},
    {23, MemberId::Height, &Action::get_AtomProperty, &Action::set_AtomProperty},
    {24, MemberId::BackColour, &Action::get_WindowProperty, &Action::set_WindowProperty},
    {50, MemberId::TextColour, &Action::get_WindowProperty, &Action::set_WindowProperty},
    {53, 855, nullptr, &Action::set_ButtonProperty}, // picture of the pressed button
    {56, MemberId::Selected, nullptr, &Action::set_ButtonProperty},
};

const ScriptAction<Action> Action::s_actions[] = {
    {16, 233, &Action::raw_Close},   // close
    {25, 289, &Action::raw_SaveDB},  // save
    {26, 290, &Action::raw_Close},   // save and close
    {27, -1, &Action::raw_DeleteDB}, // delete
    {28, 291, &Action::raw_Action},  // previous record
    {29, 292, &Action::raw_Action},  // next record
    {30, 224, &Action::raw_Action},  // search
    {33, 295, &Action::raw_Action},  // open a form
    {34, 296, &Action::raw_Close},   // another number for close
    {35, 297, &Action::raw_Action},  // draw a chart
    {38, MemberId::Move, &Action::raw_MoveAtom},
    {39, MemberId::Focus, &Action::setFocusPosition}, // scrolls into view
    {46, 822, &Action::raw_Action},                   // link of an input
    {47, 823, &Action::raw_Action},                   // map
    {48, 567, &Action::raw_Action},                   // run a widget
    {49, 568, &Action::raw_Action},                   // course study
    {51, 578, &Action::raw_Action},                   // web address
    {52, 580, &Action::raw_Action},                   // share
    {54, 584, &Action::raw_Action},                   // click
};

ScriptResult Action::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult Action::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult Action::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

ScriptResult Action::get_ButtonProperty(int id, const CVarArrayX &, VariantX &value)
{
    const auto *attrib = getAttrib<ActionAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    if (id == 276) // job level
        value.setValueWithInt(attrib->jobLevel());
    else if (id == 277) // document level
        value.setValueWithInt(attrib->docLevel());
    else if (id == 278) // group level
        value.setValueWithString(attrib->groupLevel());
    return ScriptResult::Done;
}

ScriptResult Action::set_ButtonProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    auto *attrib = getAttrib<ActionAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    switch (id) {
    case 276: // job level
        attrib->setJobLevel(value.toInt());
        break;
    case 277: // document level
        attrib->setDocLevel(value.toInt());
        break;
    case 278: // group level
        attrib->setGroupLevel(value.toStringX());
        break;
    case MemberId::Disabled:
        m_bCourseEnabled.reset();
        return set_GdiProperty(id, args, value);
    case MemberId::Selected:
        setIsSelected(value.toBool());
        if (auto *group = dynamic_cast<AnimationGroup *>(getAtominAnimationGroup()))
            group->executeToggleButton(this, value.toBool());
        return ScriptResult::Done;
    case 855: // picture of the pressed button
        if (value.toStringX().isEmpty())
            return ScriptResult::NoRecord;
        if (const std::shared_ptr<ObjectImage> image = makeImage(value.toStringX()))
            attrib->setRolloverKey(attrib->getKeyFromImage(image));
        break;
    }
    refresh();
    return ScriptResult::Done;
}

ScriptResult Action::raw_SaveDB(const CVarArrayX &args, VariantX &value)
{
    return writeDB(ActionType::Save, args, value);
}

ScriptResult Action::raw_DeleteDB(const CVarArrayX &args, VariantX &value)
{
    return writeDB(ActionType::Delete, args, value);
}

// Arguments: insert (1135) or update (1136) the record, keep the values, message.
ScriptResult Action::writeDB(int type, const CVarArrayX &args, VariantX &value)
{
    const std::shared_ptr<Attrib> record = sharedAttrib();
    auto *attrib = dynamic_cast<ActionAttrib *>(record.get());
    if (!attrib)
        return ScriptResult::NoRecord;
    const auto restore = qScopeGuard([attrib, isAfterSave = attrib->isAfterSave(), message = attrib->message()] {
        attrib->setIsAfterSave(isAfterSave);
        attrib->setMessage(message);
    });
    const int mode = args.argCount() >= 1 && getDBMaster() ? args[1].toInt() : 0;
    std::function<void()> backFromCopy;
    if (mode == 1135 && m_objDoc && m_objDoc->records().finishInput())
        backFromCopy = FollowingRecords(m_objDoc).beginInsert();
    for (int table = 0; mode == 1136 && table < getDBMaster()->getSize(); ++table)
        getDBMaster()->setInsertMode(SqlKind::Update, table);
    if (args.argCount() >= 2)
        attrib->setIsAfterSave(args[2].toInt() != 0);
    if (args.argCount() >= 3)
        attrib->setMessage(args[3].toStringX());
    value.setValueWithInt(onSaveOrDelete(type, backFromCopy));
    return ScriptResult::Done;
}

// Arguments: hand values to the calling form, message.
ScriptResult Action::raw_Close(int id, const CVarArrayX &args, VariantX &)
{
    const std::shared_ptr<Attrib> record = sharedAttrib();
    auto *attrib = dynamic_cast<ActionAttrib *>(record.get());
    if (!attrib)
        return ScriptResult::NoRecord;
    const auto restore = qScopeGuard([attrib, isSendToParent = attrib->isSendToParent(), message = attrib->message()] {
        attrib->setIsSendToParent(isSendToParent);
        attrib->setMessage(message);
    });
    if (args.argCount() >= 1)
        attrib->setIsSendToParent(args[1].toInt() != 0);
    if (args.argCount() >= 2)
        attrib->setMessage(args[2].toStringX());
    runCommand(id == 290 ? ActionType::SaveAndClose : ActionType::Close);
    return ScriptResult::Done;
}

ScriptResult Action::raw_Action(int id, const CVarArrayX &args, VariantX &value)
{
    static const QHash<int, int> types = {
        {224, ActionType::Search},  {295, ActionType::OpenForm},    {297, ActionType::DrawChart},
        {567, ActionType::RunAtom}, {568, ActionType::CourseStudy}, {578, ActionType::OpenUrl},
        {580, ActionType::Share},   {822, ActionType::InputLink},   {823, ActionType::Map},
    };
    VxLog::info(QStringLiteral("raw_Action - %1").arg(id));
    switch (id) {
    case 291: // previous record
    case 292: // next record
        if (args.argCount() >= 1) {
            auto *attrib = getAttrib<ActionAttrib>();
            if (!attrib)
                return ScriptResult::NoRecord;
            attrib->setMessage(args[1].toStringX());
        }
        value.setValueWithInt(onPrevNextRecord(id == 291 ? RecordOperation::Previous : RecordOperation::Next));
        break;
    case 584: // click
        onAction();
        break;
    default:
        runCommand(types.value(id));
        if (id == 224) // search
            value.setValueWithInt(1);
    }
    return ScriptResult::Done;
}

// Scrolls the form until the button can be seen.
ScriptResult Action::setFocusPosition(const CVarArrayX &, VariantX &)
{
    const plat::View *page = getMainView();
    auto *scroll = page ? dynamic_cast<plat::ScrollView *>(page->parentView()) : nullptr;
    const plat::View *view = getAtomView();
    if (!scroll || !view)
        return ScriptResult::NoRecord;
    const double top = view->frame().top() * scroll->minZoom;
    const double height = scroll->frame().height();
    const QPointF offset = scroll->offset();
    if (top < offset.y())
        scroll->setOffset({offset.x(), top});
    else if (top > offset.y() + height)
        scroll->setOffset({offset.x(), qMin(top, scroll->content().height() - height)});
    return ScriptResult::Done;
}
