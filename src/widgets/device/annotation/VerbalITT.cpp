/*
 * Runs a recognition for a tap, for another widget or for a script action. startRecognize gets the
 * picture from the source set in the record, recognize sends it through ImageAnnotation, and
 * output hands the text to a widget or opens it as a page. With the camera the run is split:
 * takePhoto returns at once and its callback goes on to recognize. Failures come back as keys of
 * texts, which hitTestEnded and the camera callback show to the user.
 */
#include "widgets/device/annotation/VerbalITT.h"

#include "engine/document/VudirERer.h"
#include "engine/roles/FormOpener.h"
#include "engine/widget/MemberId.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/ImageView.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/io/Net.h"
#include "platform/screen/Toast.h"
#include "platform/services/Cameras.h"
#include "widgets/device/annotation/ImageAnnotation.h"
#include "widgets/device/annotation/VerbalITTAttrib.h"

#include <QFile>

namespace {

// Null shows nothing, so callers can pass on the result of a run without testing it.
void tell(const char *failure)
{
    if (failure)
        plat::toast(plat::Bundle::text(failure), 2, plat::Spot::Middle);
}

} // namespace

void VerbalITT::initControl()
{
    // Also runs after a photo has been taken, which is how the photo replaces the icon.
    if (auto *icon = makeControl<plat::ImageView>()) {
        icon->setMode(plat::ImageView::Fit);
        icon->setPicture(m_photo.isNull() ? plat::Bundle::image("verbal_itt_icon") : m_photo);
    }
}

bool VerbalITT::actionAtomExecute(CAtom *)
{
    // The failure text is dropped, as it is meant for a user who has tapped.
    startRecognize();
    return false;
}

bool VerbalITT::hitTestEnded(const plat::Fingers &touches)
{
    if (!takesTouch(touches))
        return false;
    if (m_objDoc)
        m_objDoc->setSelectedAtom(this);
    // For a camera run this is null unless there is no camera; a later failure is told by the
    // callback in takePhoto.
    tell(startRecognize());
    return true;
}

const ScriptMember<VerbalITT> VerbalITT::s_members[] = {
    // short number, id, read, write
    {1, MemberId::Hidden, &VerbalITT::get_GdiProperty, &VerbalITT::set_GdiProperty},
};

const ScriptAction<VerbalITT> VerbalITT::s_actions[] = {
    {2, 2033, &VerbalITT::raw_StartRecognize},
    {3, 2024, &VerbalITT::raw_ConfigDetection},
};

ScriptResult VerbalITT::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult VerbalITT::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult VerbalITT::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

const char *VerbalITT::startRecognize()
{
    const auto *attrib = getAttrib<VerbalITTAttrib>();
    // recognize and output use the record without a test of their own and rely on this one.
    if (!attrib || hasClosed())
        return nullptr;
    switch (attrib->inputMethod()) {
    case VerbalITTAttrib::FromCamera:
        return takePhoto();
    case VerbalITTAttrib::FromWidget:
        return recognize(imageOfWidget(attrib->strInputValue()));
    // Both kinds share one loader, which tells an address from a path by the text itself, not by
    // the kind.
    case VerbalITTAttrib::FromAddress:
    case VerbalITTAttrib::FromFile:
        return recognize(requestImageDataWithUrl(attrib->strInputValue()));
    default:
        // A number outside the enum still ends the run properly: nothing is sent, but
        // atomExecuteComplte is called.
        return recognize({});
    }
}

const char *VerbalITT::takePhoto()
{
    if (!plat::service<plat::Cameras>().hasCamera()) {
        VxLog::error("VerbalITT: there is no camera");
        // Only signals the end of the run. It returns null for a null image, so the failure is
        // returned separately below.
        recognize({});
        return "No camera";
    }
    // The camera answers later, when the widget may be gone or closed, hence the weak pointer and
    // both tests. A null photo is passed on as a null image, which merely ends the run.
    const auto taken = [self = WeakPointer(this)](const plat::Cameras::Taken *photo) {
        if (!self || self->hasClosed())
            return;
        if (photo) {
            // Has to be set before initControl, which reads it.
            self->m_photo = photo->image;
            self->initControl();
        }
        tell(self->recognize(photo ? photo->image : QImage()));
    };
    plat::service<plat::Cameras>().pick(plat::Cameras::Camera, false, taken);
    return nullptr;
}

QImage VerbalITT::imageOfWidget(const QString &name) const
{
    VxLog::debug("property : " + name);
    const CAtom *source = atomNamed(name);
    return source ? plat::decoded(source->getImageData()) : QImage();
}

QImage VerbalITT::requestImageDataWithUrl(const QString &text) const
{
    if (StringLib::isUrlString(text)) {
        plat::Request request;
        request.url = QUrl(text);
        const plat::Reply reply = plat::Net::send(request);
        // A failed request gives a null image, so recognize sends nothing to the annotation
        // service.
        return reply.isGood() ? plat::decoded(reply.body) : QImage();
    }
    QFile file(pathInApp(text));
    if (!file.fileName().isEmpty() && file.open(QIODevice::ReadOnly))
        return plat::decoded(file.readAll());
    VxLog::error("Failed to read file, error : " + text + ": " + file.errorString());
    return {};
}

CAtom *VerbalITT::atomNamed(const QString &name) const
{
    // An empty name or one with a double quote is not looked up at all and counts as no widget.
    CAtom *atom = m_objDoc && !name.isEmpty() && !name.contains(u'"') ? m_objDoc->getAtomByVaName(name) : nullptr;
    return atom && !atom->isScrollBinded() ? atom : nullptr;
}

// The common end of the runs, with or without a picture. The result is a text key for the user, or
// null.
const char *VerbalITT::recognize(const QImage &image)
{
    const char *failure = nullptr;
    if (!image.isNull()) {
        const auto *attrib = getAttrib<VerbalITTAttrib>();
        const QByteArray reply = ImageAnnotation::createRequest(image, attrib->strDetectionType(), attrib->strApiKey());
        if (reply.isEmpty()) { // the result says only that nothing was found
            VxLog::error("VerbalITT: the annotation service does not answer");
            failure = "Picture service not reached";
        }
        // Runs for an empty reply too, so the target widget then gets the text for nothing found
        // rather than keeping an old result.
        output(ImageAnnotation::analyzeResults(reply, attrib->strDetectionType()));
    }
    // Comes after the output, so the target is already written when the end is signalled, and is
    // reached for a null image as well.
    atomExecuteComplte();
    return failure;
}

void VerbalITT::output(const QString &result)
{
    const auto *attrib = getAttrib<VerbalITTAttrib>();
    // Any number other than ToWidget and ToPage drops the result.
    if (attrib->outputMethod() == VerbalITTAttrib::ToWidget) {
        if (CAtom *target = atomNamed(attrib->strOutputValue()))
            target->setContentString(result, false);
    } else if (attrib->outputMethod() == VerbalITTAttrib::ToPage && result.contains(QLatin1String("https://"))) {
        // Reached only if the result holds an address. The text for nothing found has none and so
        // opens no page.
        if (FormOpener::sharedInstance() && screen())
            FormOpener::sharedInstance()->openPage(result, *screen());
    }
}

ScriptResult VerbalITT::raw_StartRecognize(const CVarArrayX &, VariantX &)
{
    startRecognize();
    return ScriptResult::Done;
}

ScriptResult VerbalITT::raw_ConfigDetection(const CVarArrayX &args, VariantX &)
{
    auto *attrib = getAttrib<VerbalITTAttrib>();
    // Arguments count from 1, so args[1] is the first one and a single argument is enough.
    if (attrib && args.argCount() >= 1) {
        // Changes the record itself, so the type holds for all later runs until it is set again.
        attrib->setDetectionType(args[1].toStringX());
        VxLog::debug("ITT configDetection : " + args[1].toStringX() + " | " + attrib->strDetectionType());
    }
    return ScriptResult::Done;
}
