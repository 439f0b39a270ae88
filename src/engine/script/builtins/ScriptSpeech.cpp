/*
 * Connects speech recognition and the microphone with the widgets of one form. start() registers
 * two callbacks: recognised words go to heard(), which writes them into a widget, and sound
 * samples go through levelOf() to sendDecibel(), which colours a tile. Both depend on m_pDoc, the
 * link to the listening form, and when it is empty they switch their own service off.
 */
#include "engine/script/builtins/ScriptSpeech.h"

#include "engine/document/VudirERer.h"
#include "engine/roles/LevelTile.h"
#include "engine/script/builtins/TranslateStreamService.h"
#include "engine/widget/CAtom.h"
#include "foundation/io/VxLog.h"
#include "platform/core/Device.h"
#include "platform/services/Sounds.h"
#include "platform/services/Speech.h"
#include "platform/view/View.h"

#include <cmath>

namespace {

struct Band
{
    double most; // the level up to which it reaches
    const char *tile;
    QRgb colour;
};

// The levels must ascend, since the first band that reaches the level wins: -28 passes over -40
// and -30 and takes the band up to -26. The infinite last entry catches what lies above -10.
const Band s_bands[] = {
    {-40, "decibel_bottom", qRgb(82, 126, 158)},
    {-30, "decibel_bottom", qRgb(135, 206, 235)},
    {-26, "decibel_top", qRgb(175, 238, 238)},
    {-22, "decibel_top", qRgb(255, 160, 122)},
    {-18, "decibel_top", qRgb(240, 128, 128)},
    {-14, "decibel_top", qRgb(255, 69, 0)},
    {-10, "decibel_top", qRgb(255, 30, 30)},
    {std::numeric_limits<double>::infinity(), "decibel_top", qRgb(178, 34, 34)},
};

} // namespace

ScriptSpeech &ScriptSpeech::sharedInstance()
{
    static ScriptSpeech speech;
    return speech;
}

void ScriptSpeech::start(CScriptDoc *document)
{
    // The form that listened before is cut off first. The link is set before the services start,
    // because their callbacks look at it.
    stop(m_pDoc.get());
    m_pDoc = document;
    const TranslateStreamService &service = TranslateStreamService::sharedInstance();
    const QString language = service.SourceLang.isEmpty() ? plat::Device::current().language : service.SourceLang;
    const auto words = [this](const QString &text, bool) { heard(text); };
    const auto samples = [this](const QList<float> &samples) {
        if (m_pDoc)
            sendDecibel(m_pDoc, levelOf(samples));
        else // the form has closed
            plat::service<plat::Sounds>().stopListening();
    };
    const bool isHeard = plat::service<plat::Speech>().hear(service.getLocaleForSpeech(language), {}, words);
    if (!plat::service<plat::Sounds>().listen(samples))
        VxLog::error("There is no microphone");
    if (isHeard)
        return;
    VxLog::error("Nothing here can recognise speech");
    // The microphone may already be running here, so stop() ends that too. A missing microphone
    // alone is only logged, and recognition goes on.
    stop(document);
    setButtonExecute(document, false);
}

void ScriptSpeech::stop(CScriptDoc *document)
{
    // A form that has lost the microphone to another cannot silence its successor.
    if (!document || m_pDoc.get() != document)
        return;
    m_pDoc = {};
    plat::service<plat::Speech>().stopHearing();
    plat::service<plat::Sounds>().stopListening();
}

// A pause in the speech changes nothing, whatever length the script has set for it: the listening goes on.
void ScriptSpeech::heard(const QString &words)
{
    TranslateStreamService &service = TranslateStreamService::sharedInstance();
    if (!m_pDoc) {
        plat::service<plat::Speech>().stopHearing();
        return;
    }
    // The start time is taken at the first report, even if its text turns out to be blank.
    if (!service.StartTime.isValid())
        service.StartTime = plat::Device::now();
    const QString text = words.trimmed();
    if (text.isEmpty() || text == service.STT_Text)
        return;
    service.STT_Text = text;
    if (CAtom *atom = findAtom(m_pDoc.get(), QStringLiteral("송신_이전")))
        atom->setContentString(text, false);
}

double ScriptSpeech::levelOf(const QList<float> &samples)
{
    float sum = 0;
    for (const float sample : samples)
        sum += std::abs(sample);
    // The mean amplitude in decibels, raised by 9.9: a mean of 0.01 gives -40 + 9.9 = -30.1. An
    // empty list has the sum 0 and takes the silent branch, so nothing is divided by zero.
    return sum > 0 ? 20 * std::log10(sum / float(samples.size())) + 9.9 : -90.1;
}

void ScriptSpeech::sendDecibel(const DocumentLink &document, double level)
{
    // Both tiles must be there, though only one is coloured; the other keeps the colour it had.
    if (!findAtom(document.get(), "decibel_top") || !findAtom(document.get(), "decibel_bottom"))
        return;
    const Band &band =
        *std::find_if(std::begin(s_bands), std::end(s_bands), [level](const Band &band) { return level <= band.most; });
    const auto *tile = dynamic_cast<const LevelTile *>(findAtom(document.get(), band.tile));
    if (plat::View *view = tile ? tile->SubView() : nullptr)
        view->setBackground(QColor(band.colour));
}

void ScriptSpeech::setButtonExecute(CScriptDoc *document, bool isRunning)
{
    const auto show = [document](const QString &name, bool isShown) {
        CAtom *button = findAtom(document, name);
        if (!button || !button->getAttrib())
            return;
        button->getAttrib()->setHidden(!isShown);
        button->refresh();
    };
    show(QStringLiteral("버튼_Execute"), isRunning);
    show(QStringLiteral("버튼_Execute_Off"), !isRunning);
}

CAtom *ScriptSpeech::findAtom(CScriptDoc *document, const QString &name)
{
    const auto *form = dynamic_cast<const VudirERer *>(document);
    return form ? form->getAtomByVaName(name) : nullptr;
}
