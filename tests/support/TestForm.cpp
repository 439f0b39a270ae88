/*
 * Opens a sample form in a real document and counts the events that its script leaves unanswered.
 * The constructor writes the form to bytes and lets the document read them; open() then sets it
 * running. readScript() adds counting handlers to the script and notes its variables in
 * m_variables, through which value() and raisedCount() read the document. addWidget() changes both
 * m_form and the document, and reads the script again.
 */
#include "support/TestForm.h"

#include "engine/data/DataClasses.h"
#include "engine/document/DocumentClasses.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/Events.h"
#include "engine/widget/WidgetClasses.h"
#include "foundation/archive/CArchiveX.h"
#include "platform/core/Turn.h"

namespace {

QString counterOf(int eventId)
{
    return QStringLiteral("raised%1").arg(eventId);
}

// Handlers that count the events for which the script has none.
QString countingText(const sample::Script &script, const QMap<QString, int> &widgets)
{
    QSet<QString> answered;
    for (const sample::ScriptSymbol &symbol : script.tables(widgets).symbols)
        answered.insert(symbol.name);
    QString text;
    const auto count = [&](const QString &function, const QString &event, int eventId) {
        // An event with a handler in the form's own script is not counted for that widget, so
        // raisedCount() tells only of the others.
        if (!answered.contains(function))
            text += QStringLiteral("on %1() { %2 = %2 + 1; }\n").arg(event, counterOf(eventId));
    };
    // Covers 28 to 98 and 1501 to 1544. Each gets its variable even if nothing counts it, so
    // raisedCount() finds one for any of these numbers.
    for (int event = 28; event <= 1544; ++event) {
        if (event == 99)
            event = 1501; // no event has a number between those
        text += "var " + counterOf(event) + ";\n";
        if (FormEvent::contains(event)) { // one handler for the whole form
            count(QStringLiteral("IM%1").arg(event), QString::number(event), event);
            continue;
        }
        // For a widget BTN with the index 3, event 28 is the function 3_28 and gets "on BTN.28() {
        // raised28 = raised28 + 1; }". All widgets add to the same counter.
        for (auto widget = widgets.begin(); widget != widgets.end(); ++widget)
            count(QStringLiteral("%1_%2").arg(widget.value()).arg(event),
                  QStringLiteral("%1.%2").arg(widget.key()).arg(event), event);
    }
    return text;
}

} // namespace

TestForm::TestForm(sample::Form form)
    : appSetting(std::make_shared<AppSetting>()), document(makeStored<VudirERer>()), m_form(std::move(form))
{
    registerClasses();
    document->setAppSetting(appSetting);
    CArchiveX archive(m_form.content());
    archive.serializeVersionMap();
    document->serialize(archive);
    document->setUIViewController(&screen);
    document->initDocQueryMgr();
    document->setUIView(&bench.screen(), 0);
    readScript();
}

TestForm::~TestForm()
{
    const plat::Turn turn; // frees the form before the screen that it stands in
    document.reset();
}

void TestForm::registerClasses()
{
    registerFoundationClasses();
    registerWidgetClasses();
    registerDataClasses();
    registerDocumentClasses();
}

void TestForm::open()
{
    document->setRunmode();
    document->onLoad({}, nullptr);
}

int TestForm::raisedCount(int eventId) const
{
    return value(counterOf(eventId)).toInt();
}

QString TestForm::value(const QString &variable) const
{
    const auto symbol = m_variables.find(variable);
    // A misspelt name stops the program instead of passing for an empty value.
    if (symbol == m_variables.end())
        qFatal("The script has no variable %s", qPrintable(variable));
    return document->getSymbolValue(*symbol);
}

CAtom *TestForm::addWidget(const std::shared_ptr<sample::Widget> &widget)
{
    // The atom is looked up by name below, so it needs one: with two widgets in the form it
    // becomes WIDGET3.
    if (widget->record()->name.isEmpty())
        widget->record()->name = QStringLiteral("WIDGET%1").arg(m_form.widgetIndexes().size() + 1);
    if (widget->rect.isEmpty())
        widget->rect = {20, 20, 440, 60};
    m_form.add(widget);

    // The page reads one widget more, as if it stood at the end of the file.
    sample::Archive bytes(m_form.versions);
    bytes.objects(std::vector{widget});
    CArchiveX archive(bytes.file());
    archive.serializeVersionMap();
    LightDMTView *page = document->getFirstView();
    page->getAtomList()->serialize(archive);
    CAtom *atom = document->getAtomByVaName(widget->record()->name);
    if (!atom)
        qFatal("The form did not read %s", qPrintable(widget->record()->name));
    atom->entWineBindatom(false);
    page->createViewHelperList();
    page->addAllAtomToHelperList();
    document->makeScriptIdList();
    // The widget is in m_form by now, so it gets counting handlers too.
    readScript();
    atom->setViewIndex(0);
    atom->setMainView(&bench.screen());
    atom->setRunmode();
    return atom;
}

void TestForm::readScript()
{
    // A copy: m_form keeps the script without counters, or they would pile up with each call.
    sample::Script script = m_form.script;
    script.text += '\n' + countingText(script, m_form.widgetIndexes());
    // Made anew from the longer text, since the tables in countingText() do not know the counters.
    const sample::ScriptTables tables = script.tables(m_form.widgetIndexes());
    m_variables = tables.variables;
    sample::Archive bytes(m_form.versions);
    script.write(bytes, tables);
    CArchiveX archive(bytes.file());
    archive.serializeVersionMap();
    document->serializeScript(archive);
    document->initScript();
}
