/*
 * Offers up to ten known texts that contain what the user types. The texts are loaded when editing
 * begins, filtered at each change and hidden when it ends. A chosen text goes into the box, and
 * the base class's end of editing turns it into the value.
 */
#include "widgets/input/text/AutoComplete.h"

#include "engine/data/query/ListQuery.h"
#include "foundation/values/VxDataTable.h"
#include "platform/screen/Controller.h"
#include "widgets/input/text/AutoCompleteAttrib.h"
#include "widgets/input/text/SuggestionView.h"

namespace {

constexpr int MostTexts = 10;

} // namespace

AutoComplete::~AutoComplete()
{
    // The view belongs to the screen, and its onChoice holds this object.
    hideTexts();
}

void AutoComplete::initControl()
{
    // Wrapping the handlers again on a later call would load the texts twice.
    const bool hadBox = VxTextView() != nullptr;
    Input::initControl();
    VxInputControl *box = VxTextView();
    if (!box || hadBox)
        return;
    const auto begin = box->onBegin;
    const auto end = box->onEnd;
    box->onBegin = [this, begin] {
        loadTexts();
        begin();
    };
    box->onChange = [this] { suggest(); };
    box->onEnd = [this, end] {
        hideTexts();
        end();
    };
}

void AutoComplete::loadTexts()
{
    const auto *attrib = getAttrib<AutoCompleteAttrib>();
    if (!attrib)
        return;
    const auto table = ListQuery(*this, attrib->listSqlIndex()).open();
    m_texts = table ? table->getColumn(0) : attrib->getMenuList().toStringList();
    m_texts.removeDuplicates();
    m_texts.removeAll("");
}

void AutoComplete::suggest()
{
    const QString typed = VxTextView()->text().trimmed();
    QStringList found;
    for (const QString &text : std::as_const(m_texts)) {
        if (found.size() < MostTexts && !typed.isEmpty() && text.contains(typed, Qt::CaseInsensitive))
            found << text;
    }
    // A single match equal to the typed text has nothing to add; one that differs in case is still
    // offered.
    if (found.isEmpty() || found == QStringList(typed) || !screenView()) {
        hideTexts();
        return;
    }
    if (!m_pSuggestions) {
        m_pSuggestions = screenView()->add<SuggestionView>(*VxTextView());
        m_pSuggestions->onChoice = [this](const QString &text) { take(text); };
    }
    m_pSuggestions->setTexts(found);
}

void AutoComplete::hideTexts()
{
    if (m_pSuggestions)
        m_pSuggestions->remove();
    m_pSuggestions.clear();
}

void AutoComplete::take(const QString &text)
{
    if (VxInputControl *box = VxTextView()) {
        box->setText(text);
        // Leaving comes last, as the end of editing reads the box.
        box->leave();
    }
}
