#pragma once

#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "foundation/archive/RuntimeClasses.h"
#include "samples/writer/Form.h"
#include "support/Bench.h"

// The screen of a form in a test. It shows nothing, and knows what the form asked for.
class TestScreen : public FormController
{
public:
    plat::Controller *screen() override { return m_screen.get(); }
    VudirERer *document() const override { return nullptr; }
    AppHost *pAppViewController() const override { return nullptr; }
    QString ModelPath() const override { return {}; }
    int viewOrientation() const override { return 1; }
    plat::ScrollView *scrollView() override { return scroll; }
    double initialScale() const override { return 1; }
    void showWaitView() override { ++waits; }
    void hideWaitView() override { --waits; }
    void closeModel() override
    {
        ++closed;
        if (onClose)
            onClose();
    }
    void setMarginViewColor() override {}
    void setStatusBarBackgroundColor(const Color &) override {}
    void setScrollable(bool) override {}
    double contentHeight() const override { return height; }
    void setContentHeight(double newHeight) override { height = newHeight; }
    void setScrollViewOffset(double) override {}
    int moveViewPosition(double bottom, int) override
    {
        visibleBottom = bottom;
        return 0;
    }
    int moveViewPositionForSlidingView(double, int) override { return 0; }
    void restoreViewPosition() override { visibleBottom = 0; }
    void makeQuickLinkAreaView(CAtom *) override {}
    void addButtonAtOptionMenu(Action *) override {}
    void ativeToolbarButtonForOptionMenu() override {}
    PageTurner *pPageManager() const override { return nullptr; }

    int waits = 0;
    int closed = 0;
    double height = 0; // of what scrolls
    std::function<void()> onClose;
    double visibleBottom = 0; // what must stay above the keyboard; 0: no matter
    plat::ScrollView *scroll = nullptr;

private:
    std::shared_ptr<plat::Controller> m_screen = std::make_shared<plat::Controller>();
};

// An open form, read from the bytes of a form file, on an empty screen. Widgets can be added one by one:
//
//     TestForm form;
//     form.add<RatingBar>()->setContentString("4", true);
//     QCOMPARE(form.raisedCount(98), 1);
//
// samples/README.md shows how a whole form is described.
class TestForm
{
public:
    explicit TestForm(sample::Form form = sample::Form("Test"));
    ~TestForm();
    static void registerClasses(); // of the engine, for tests that read forms themselves

    // A widget as the form's file would give it; without a description one with the usual record.
    template <class Kind> Kind *add(const QString &name = {})
    {
        const std::shared_ptr<sample::Widget> widget = sample::makeWidget(classId<Kind>());
        if (!widget)
            qFatal("samples/widgets/ does not describe %s", classOf<Kind>().name);
        widget->record()->name = name;
        return dynamic_cast<Kind *>(addWidget(widget));
    }
    template <class Kind, class Description>
    Kind *add(const Description &description) requires std::is_base_of_v<sample::Widget, Description>
    {
        return dynamic_cast<Kind *>(addWidget(std::make_shared<Description>(description)));
    }
    template <class Kind> Kind *find(const QString &name) const
    {
        return dynamic_cast<Kind *>(document->getAtomByVaName(name));
    }

    void open(); // loads the record and raises the events of a form that opens; the counts begin anew

    // How often the script was called for an event, of whatever widget. Events that the form's own script answers are
    // not counted.
    int raisedCount(int eventId) const;
    QString value(const QString &variable) const; // of the script

    plat::Bench bench;
    TestScreen screen;
    std::shared_ptr<AppSetting> appSetting;
    std::shared_ptr<VudirERer> document;

private:
    template <class Kind> static int classId()
    {
        const int id = RuntimeClasses::getId(classOf<Kind>());
        if (id < 0)
            qFatal("%s has no class number: call its library's register function first", classOf<Kind>().name);
        return id;
    }
    CAtom *addWidget(const std::shared_ptr<sample::Widget> &widget);
    void readScript();

    sample::Form m_form;
    QMap<QString, int> m_variables; // the symbols of the script
};
