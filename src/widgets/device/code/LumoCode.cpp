/*
 * Shows a text as a code picture and scans codes with the camera. A new text goes through
 * changeValue, which drops the old picture and then draws a new one or fetches it from the address
 * that the subclass gives. m_strKnownContent holds the content last seen, by which drawItem
 * notices a change that did not come through setContentString. A scan runs from onQRCode through
 * the scanner's callback to takeScan, which fills the output widget and raises an event.
 */
#include "widgets/device/code/LumoCode.h"

#include "engine/document/VudirERer.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/Events.h"
#include "engine/widget/LateTarget.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/MsgHandler.h"
#include "engine/widget/action/CodeScanner.h"
#include "foundation/io/FileLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/ImageView.h"
#include "platform/core/Device.h"
#include "platform/drawing/Codes.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Net.h"
#include "platform/screen/Controller.h"
#include "platform/services/Cameras.h"
#include "widgets/device/code/LumoCodeAttrib.h"

#include <QDir>
#include <QFileInfo>

namespace {

constexpr int ToFile = 1134; // where a script saves the picture
constexpr QSize LargestCode(1024, 1024);

} // namespace

void LumoCode::setContentString(const QString &text, bool changeFlag)
{
    // Read afresh, as the content may have changed since the last draw, and the test below has to
    // compare with the present one.
    m_strKnownContent = getContentString(true);
    // Comes before the test, so writing the same text again renews the picture but raises no
    // event.
    changeValue(text);
    if (text == m_strKnownContent)
        return;
    Touch::setContentString(text, changeFlag);
    // Read back by the same call that drawItem compares with. With the old value left here, the
    // next draw would build the picture a second time.
    m_strKnownContent = getContentString(true);
    raiseEvent(WidgetEvent::ValueChanged);
}

void LumoCode::setRunmode()
{
    initControl();
    setDefaultValue();
}

void LumoCode::initControl()
{
    makeControl<plat::ImageView>();
}

void LumoCode::closeAtom()
{
    m_request.reset();
    // The scanner is held weakly: it may be gone by now, or no longer be on show, and then there
    // is nothing to dismiss.
    if (const auto scanner = m_pScanner.lock(); scanner && scanner->presenter())
        scanner->dismiss(false);
}

void LumoCode::drawItem()
{
    Touch::drawItem();
    // Either of two things calls for a new picture: other content, or, in a list, another size. A
    // row of 200 x 80 after one of 200 x 60 gets its own picture even for the same text.
    if (const QString content = getContentString(true); content != m_strKnownContent) {
        m_strKnownContent = content;
        changeValue(content);
    } else if (isScrollBinded() && m_codeSize != getRectangle().getRect().normalized().size().toSize()) {
        changeValue(content); // the row before was of another size
    }
    auto *drawView = control<plat::ImageView>();
    const auto *attrib = getAttrib<LandAttrib>();
    if (!drawView || !attrib)
        return;
    drawView->setBackground(attrib->getColorBack().getColor());
    // The default picture stands in while there is no code: for an empty text, during a fetch and
    // after a failed one.
    drawView->setPicture(m_codeImage.isNull() ? getDefaultImage() : m_codeImage);
}

bool LumoCode::hitTestEnded(const plat::Fingers &touches)
{
    if (!takesTouch(touches))
        return false;
    onQRCode();
    return true;
}

const ScriptMember<LumoCode> LumoCode::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &LumoCode::get_LumoCodeProperty, &LumoCode::set_LumoCodeProperty},
    {1, MemberId::Hidden, &LumoCode::get_GdiProperty, &LumoCode::set_GdiProperty},
    {2, MemberId::Disabled, &LumoCode::get_GdiProperty, &LumoCode::set_GdiProperty},
    {3, MemberId::Place, &LumoCode::get_AtomProperty, &LumoCode::set_AtomProperty},
    {4, MemberId::Width, &LumoCode::get_AtomProperty, &LumoCode::set_AtomProperty},
    {5, MemberId::Height, &LumoCode::get_AtomProperty, &LumoCode::set_AtomProperty},
};

const ScriptAction<LumoCode> LumoCode::s_actions[] = {
    {6, MemberId::SavePicture, &LumoCode::raw_LumoCodeAction},
    {7, MemberId::Move, &LumoCode::raw_MoveAtom},
};

ScriptResult LumoCode::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult LumoCode::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult LumoCode::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

void LumoCode::setDefaultValue()
{
    const auto *attrib = getAttrib<LumoCodeAttrib>();
    if (!attrib || attrib->functionKind() != LumoCodeAttrib::Generate || attrib->inputValue().isEmpty())
        return;
    // The input value is first tried as the name of a widget and otherwise taken as the text:
    // "1234" is encoded as it stands if no widget is found by that name.
    const CAtom *input = atomBeside(*this, attrib->inputValue());
    changeValue(input ? input->getContentString(true) : attrib->inputValue());
}

void LumoCode::changeValue(const QString &text)
{
    m_strCodeValue = text;
    // Cleared before refresh, so the code of the former text is not shown for the new one.
    m_codeImage = {};
    // Kept for an empty text too; otherwise drawItem would find another size at each draw of a
    // list row.
    m_codeSize = getRectangle().getRect().normalized().size().toSize();
    // A reply to the former text must not set m_codeImage after this. The callback below also
    // holds a plain this, so closeAtom drops the request as well.
    m_request.reset();
    refresh();
    if (text.isEmpty())
        return;
    const QString address = getCodeUri(text, m_codeSize);
    if (address.isEmpty()) {
        // The limit applies before the scale: a view of 2000 x 500 is cut to 1024 x 500, which at
        // scale 2 makes a picture of 2048 x 1000.
        m_codeImage =
            plat::codeImage(text, codeKind(), m_codeSize.boundedTo(LargestCode) * plat::Device::current().scale);
        return;
    }
    plat::Net::Hear hear;
    hear.ends = [this](const plat::Reply &reply) {
        // After a bad reply the picture stays null, and the refresh leads to the default one.
        if (reply.isGood())
            m_codeImage = plat::decoded(reply.body);
        refresh();
    };
    plat::Request request;
    request.url = QUrl(address);
    m_request = plat::Net::start(request, hear);
}

bool LumoCode::saveFileImage(const QString &path) const
{
    const QFileInfo file(path);
    // The tests run from left to right, so folders are made only once there is a picture and the
    // path has a suffix.
    if (m_codeImage.isNull() || file.suffix().isEmpty() || !QDir().mkpath(file.path()))
        return false;
    // The suffix alone chooses the format: "a.png" and "a.PNG" are written as PNG, any other
    // suffix as JPEG.
    const bool isPng = file.suffix().toUpper() == QLatin1String("PNG");
    return FileLib::makeFile(path, isPng ? plat::png(m_codeImage) : plat::jpeg(m_codeImage, 1));
}

void LumoCode::onQRCode()
{
    if (!screen() || !plat::Cameras::checkCamera())
        return;
    const auto scanner = std::make_shared<CodeScanner>(getMetadataType());
    // The scan can come in after the widget has gone, so the callback looks the target up at that
    // moment and drops the text if there is none.
    scanner->onCode = [target = LateTarget(*this)](const QString &text) {
        if (auto *code = target.get<LumoCode>())
            code->takeScan(text);
    };
    // Kept so that closeAtom can take the scanner off the screen; the pointer does not keep it
    // alive.
    m_pScanner = scanner;
    screen()->present(scanner, true);
}

void LumoCode::takeScan(const QString &text)
{
    const auto *attrib = getAttrib<LumoCodeAttrib>();
    if (CAtom *output = attrib ? atomBeside(*this, attrib->outputValue()) : nullptr)
        output->setContentString(text, true);
    // Raised even without an output widget, and after the write, so a handler finds the output
    // already filled.
    MsgHandler::CALL_MSG_HANDLER(this, WidgetEvent::CodeScanned, CVarArrayX::arguments({text}));
}

ScriptResult LumoCode::get_LumoCodeProperty(int, const CVarArrayX &, VariantX &value)
{
    if (!m_pAttrib)
        return ScriptResult::NoRecord;
    // This is the text last given to changeValue, so it includes a starting value from
    // setDefaultValue, which does not pass through setContentString.
    value.setValueWithString(m_strCodeValue);
    return ScriptResult::Done;
}

ScriptResult LumoCode::set_LumoCodeProperty(int, const CVarArrayX &, const VariantX &value)
{
    if (!m_pAttrib)
        return ScriptResult::NoRecord;
    setContentString(value.toStringX(), true);
    return ScriptResult::Done;
}

ScriptResult LumoCode::raw_LumoCodeAction(const CVarArrayX &args, VariantX &value)
{
    if (!m_pAttrib)
        return ScriptResult::NoRecord;
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    // args[1] has to be ToFile and args[2] is the path. With one argument, another target or a
    // failed save the script gets false, while the action itself still counts as done.
    value.setValueWithBool(args.argCount() >= 2 && args[1].toInt() == ToFile &&
                           saveFileImage(pathInApp(args[2].toStringX())));
    return ScriptResult::Done;
}
