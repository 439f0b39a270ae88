// The button, and what a tap on it sets off. The built-in actions and the script's members stand in ActionCommands.cpp.

#include "engine/widget/action/Action.h"

#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/AnimationGroup.h"
#include "engine/roles/FormController.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/Events.h"
#include "engine/widget/action/ActionType.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/touch/LongPress.h"
#include "platform/touch/Tap.h"
#include "platform/touch/Touches.h"

#include <QPainter>
#include <QScopedValueRollback>

namespace {

constexpr double Edge = 4; // points between a title and the edge of its button

QImage plain(const QColor &colour)
{
    QImage image(1, 1, QImage::Format_ARGB32_Premultiplied);
    image.fill(colour);
    return image;
}

// The image as large as the room allows, in its own proportions.
QImage fitted(const QImage &image, QSizeF room)
{
    const QSizeF size = QSizeF(image.size()).scaled(room, Qt::KeepAspectRatio);
    if (image.isNull() || size.width() < 1 || size.height() < 1)
        return {};
    return plat::drawn(size, [&](QPainter &painter) {
        painter.setRenderHint(QPainter::SmoothPixmapTransform);
        painter.drawImage(QRectF(QPointF(), size), image);
    });
}

} // namespace

Action::Action()
{
    m_calls.hear("userChanged", [this](const QVariantMap &) { drawItem(); }); // he may have other rights
}

Action::~Action()
{
    while (m_nWaiting > 0) // the button's list has drawn its rows anew since the tap
        endWaiting();
}

void Action::initControl()
{
    auto *button = makeControl<plat::Button>();
    if (!button)
        return;
    button->onTap = [this](plat::Button &) { tapped(); };
    button->setSelected(m_bIsSelected);
    // The effect shows as soon as a finger comes down. It takes no part in what that finger does.
    const auto *attrib = getAttrib<ActionAttrib>();
    if (attrib && attrib->getEffectStyle() != 0) {
        button->addGesture<plat::Tap>()->mayWatch = [this](const plat::Finger &finger) {
            clickEffect(finger, getAtomView());
            return false;
        };
    }
    if (isScrollBinded()) // elsewhere the widget's own view knows a long press
        button->addGesture<plat::LongPress>()->onChange = [this](plat::Gesture &press) { longPressGesture(press); };
}

// Drawing

void Action::drawItem()
{
    Label::drawItem();
    plat::Button *button = Button();
    const auto *attrib = getAttrib<ActionAttrib>();
    if (!button || !attrib)
        return;
    button->setEnabled(isEnabled() && isAccessible());
    drawBorder();
    drawBackground(*button, *attrib);

    const Qt::Alignment align = attrib->alignment();
    button->setAlign(align);
    button->setInsets({Edge, Edge, Edge, Edge}, {});
    button->label().setAlign((align & Qt::AlignHorizontal_Mask) | Qt::AlignVCenter);
    button->label().setLines(0);
    button->label().setFont(getFont());
    button->setTitleColour(attrib->getColorFore().getColor());
    button->setTitleColour(QColor(128, 128, 128), plat::Button::Disabled);
    button->setTitle(attrib->getTitle());
    if (attrib->isIconButton())
        drawIcon(*button, *attrib);

    FormController *controller = getUIViewController();
    if (attrib->isUseMenu() && controller) {
        button->tag = attrib->getActionType();
        controller->addButtonAtOptionMenu(this);
        controller->ativeToolbarButtonForOptionMenu();
    }
}

void Action::drawBackground(plat::Button &button, const ActionAttrib &attrib)
{
    const Color back = attrib.getColorBack();
    const bool isSet = back.toArgb() != -1;
    const QImage picture = getPicture(attrib.getImageKey(), button.frame().size());
    button.setBack(!picture.isNull() ? picture : plain(isSet ? back.getColor() : QColor(238, 238, 238)));

    const QImage rollover = getPicture(attrib.rolloverKey(), button.frame().size());
    if (rollover.isNull())
        return;
    button.setBack(rollover, plat::Button::Highlighted);
    const auto *group = dynamic_cast<AnimationGroup *>(getAtominAnimationGroup());
    if (group && group->isToggleGroup())
        button.setBack(rollover, plat::Button::Selected);
}

void Action::drawIcon(plat::Button &button, const ActionAttrib &attrib)
{
    enum Place { Left, Above, Right, Below };
    const int place = attrib.IconImageAlign();
    const QImage image = getPicture(attrib.IconImageKey(), {});
    const QSizeF room = button.frame().size();
    const double margin = attrib.IconImageMargin();
    const Qt::Alignment across = attrib.alignment() & Qt::AlignHorizontal_Mask;
    if (place == Left || place == Right) {
        const double side = room.height() - 2 * margin;
        const QSizeF largest =
            place == Left ? QSizeF(side, side) : QSizeF(room.width() / 2 - margin, room.height() - margin);
        button.setIcon(fitted(image, largest));
        button.setIconLast(place == Right);
        // The icon keeps its distance from the title, and both from the edge that they stand at.
        const double away = place == Left ? -margin : margin;
        const bool isOuter = across == (place == Left ? Qt::AlignLeft : Qt::AlignRight);
        const double edge = isOuter ? Edge + margin : Edge;
        button.setInsets({edge, Edge, edge, Edge}, {edge + away, 0, edge - away, 0});
    } else if (place == Above || place == Below) {
        // A button sets icon and title side by side: these insets bring one above the other, each into its half.
        const double half = room.height() / 2;
        const QImage icon = fitted(image, {room.width() - margin, half - margin});
        const QSizeF title = button.label().textSize(room.width());
        const double up = place == Above ? 1 : -1;
        button.setIcon(icon);
        button.setAlign(across | Qt::AlignVCenter);
        button.setInsets({Edge - icon.deviceIndependentSize().width(), up * half, Edge, 0},
                         {across == Qt::AlignHCenter ? Edge + title.width() : Edge, -up * title.height(),
                          across == Qt::AlignRight ? Edge - title.width() : Edge, 0});
    }
}

// The click

bool Action::hitTestEnded(const plat::Fingers &touches)
{
    // The platform gives no touches to a button that cannot be seen.
    const plat::Button *button = Button();
    if (!button || button->state().alpha > 0.01 || !takesTaps())
        return false;
    for (const plat::Finger &touch : touches) {
        if (!isAtomTouchContainsPoint(touch.in(getMainView())))
            continue;
        clickEffect(touch, getAtomView());
        tapped();
        return true;
    }
    return false;
}

bool Action::takesTaps() const
{
    return m_pAttrib && !m_pAttrib->isHidden() && isEnabled() && isAccessible();
}

bool Action::isEnabled() const
{
    return m_bCourseEnabled.value_or(m_pAttrib && !m_pAttrib->isDisabled());
}

// A button serves users up to its levels, and those whose group is part of its group.
bool Action::isAccessible() const
{
    const auto *attrib = getAttrib<ActionAttrib>();
    AppSetting *setting = appSetting();
    if (!attrib || !setting)
        return true;
    const LoggedinUserData &user = setting->loggedinUserData();
    const int group = Kiss::toInt32(attrib->groupLevel());
    return Kiss::toInt32(user.docLevel) <= attrib->docLevel() && Kiss::toInt32(user.jobLevel) <= attrib->jobLevel() &&
           (group == 0 || QString::number(group).startsWith(user.groupCode));
}

// A double tap would save, delete or open twice.
void Action::tapped()
{
    if (m_nWaiting == 0 && !m_bMayBeDoubleTap)
        onAction();
}

void Action::onAction()
{
    VxLog::info(QStringLiteral("onAction"));
    if (m_objDoc && !m_objDoc->setSelectedAtom(this)) // the widget that was selected may answer with events
        return;
    const auto *attrib = getAttrib<ActionAttrib>();
    if (!m_objDoc || !attrib || !isEnabled())
        return;
    const int type = attrib->getActionType();
    const bool isAsked = type == ActionType::Close || type == ActionType::Delete;
    const bool needsReview = type == ActionType::Save || (type == ActionType::Search && attrib->isCheckForeignKey());
    if ((isAsked || needsReview) && !attrib->message().isEmpty()) {
        showMessage(attrib->message());
        return;
    }
    if (needsReview && !review())
        return;
    auto *group = dynamic_cast<AnimationGroup *>(getAtominAnimationGroup());
    if (group && !isAsked)
        group->executeToggleButton(this, true);
    clickLater(type != ActionType::Plain, needsReview);
}

void Action::showMessage(const QString &text)
{
    const std::weak_ptr<Action> button = shared(this);
    plat::show({.text = text,
                .buttons = {plat::Bundle::text("Yes"), plat::Bundle::text("No")},
                .answered = [button](int answer, const QString &) {
                    const std::shared_ptr<Action> self = button.lock();
                    if (self && answer == 0)
                        self->clickLater(true);
                }});
}

void Action::clickLater(bool isWaiting, bool needsReview)
{
    if (isWaiting) {
        showWaitView();
        ++m_nWaiting;
    }
    m_calls.after(0.1, [this, isWaiting, needsReview] {
        lazyOnAction(needsReview);
        if (!isWaiting)
            return;
        endWaiting();
        // Taps that were made while a server was asked only come now. Whoever leafs may tap again at once.
        const bool leafs = getActionType() == ActionType::Previous || getActionType() == ActionType::Next;
        m_bMayBeDoubleTap = true;
        m_calls.after(leafs ? 0.05 : plat::Touches::tapPause, [this] { m_bMayBeDoubleTap = false; });
    });
}

void Action::endWaiting()
{
    --m_nWaiting;
    hideWaitView();
}

void Action::lazyOnAction(bool needsReview)
{
    VxLog::info(QStringLiteral("lazyOnAction"));
    if (!m_objDoc || m_objDoc->modelStatus() != VudirERer::Open)
        return;
    if (needsReview && !review()) // a button that was tapped just before may have emptied the fields
        return;
    selectTouchedRow(*this);
    occurEvent(RequestCause::Click);
    raiseEvent(WidgetEvent::Click, {}, [this] {
        const QScopedValueRollback running(m_bIsAction, true);
        runCommand(getActionType());
    });
    const AppSetting *setting = appSetting();
    if (setting && setting->is80Builder())
        onCheckTap();
}

bool Action::courseStudyNext(CAtom *)
{
    setCourseEnabled(true);
    return true;
}

void Action::setIsSelected(bool selected)
{
    m_bIsSelected = selected;
    if (plat::Button *button = Button())
        button->setSelected(selected);
}

void Action::setCourseEnabled(bool enabled)
{
    m_bCourseEnabled = enabled;
    if (plat::Button *button = Button())
        button->setEnabled(enabled && isAccessible());
}

QString Action::getTitle() const
{
    const auto *attrib = getAttrib<ActionAttrib>();
    return attrib ? attrib->getTitle() : "";
}

int Action::getActionType() const
{
    const auto *attrib = getAttrib<ActionAttrib>();
    return attrib ? attrib->getActionType() : -1;
}
