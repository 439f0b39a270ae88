/*
 * Builds a slider widget with its own record and tries it on a form. The limit is read from the
 * archive into VolumeAttrib, drawItem puts it and the content text on the slider, and a slide
 * comes back through onSlide into the text. Scripts reach the same text through the member table.
 * Both classes must be registered by number before the form adds the widget.
 */
#include "engine/roles/RowScroll.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/RecordClasses.h"
#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "engine/widget/bases/Touch.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Slider.h"
#include "support/TestCase.h"
#include "support/TestForm.h"

#include <QTest>

// The widget of docs/add-a-widget.md. When it changes, change the page too.
namespace {

// What the designer set for a Volume.
class VolumeAttrib : public InputScndAttrib
{
    STORED_CLASS(VolumeAttrib, InputScndAttrib)
public:
    void serialize(CArchiveX &archive) override
    {
        // The base reads first because its fields stand before the limit in the archive.
        InputScndAttrib::serialize(archive);
        m_nLimit = archive.toInt();
    }
    void copyStruct(const Attrib *source) override
    {
        InputScndAttrib::copyStruct(source);
        // The cast gives null for a source of another class, and the limit then keeps its value.
        if (const auto *other = dynamic_cast<const VolumeAttrib *>(source))
            m_nLimit = other->m_nLimit;
    }
    int limit() const { return m_nLimit; }

private:
    int m_nLimit = 100;
};

// A slider that sets a number of the record.
class Volume : public Touch
{
    STORED_CLASS(Volume, Touch)
public:
    void initControl() override;
    void drawItem() override;
    void setContentString(const QString &text, bool changeFlag) override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;

private:
    ScriptResult get_VolumeProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_VolumeProperty(int id, const CVarArrayX &args, const VariantX &value);
    void onSlide(double value);

    static const ScriptMember<Volume> s_members[];
};

void Volume::initControl()
{
    if (auto *slider = makeControl<plat::Slider>())
        slider->onChange = [this](plat::Slider &moved) { onSlide(moved.value()); };
}

void Volume::drawItem()
{
    Touch::drawItem();
    auto *slider = control<plat::Slider>();
    const auto *attrib = getAttrib<VolumeAttrib>();
    if (!slider || !attrib)
        return;
    slider->takesTouches = !attrib->isDisabled();
    // The range goes in first, so that the value is set against the record's own limit. Text that
    // isn't a number becomes 0.
    slider->setRange(0, attrib->limit());
    slider->setValue(getContentString(false).toDouble());
}

void Volume::setContentString(const QString &text, bool changeFlag)
{
    Touch::setContentString(text, changeFlag);
    // Brings the new text to the slider, as drawItem is where its value is set.
    refresh();
}

void Volume::onSlide(double value)
{
    selectTouchedRow(*this); // of a list, since the slider keeps the touch from it
    // The text is stored before the event, so a handler that reads the value gets the new one; 9.6
    // is stored as "10".
    setContentString(QString::number(qRound(value)), true);
    raiseNestedEvent(WidgetEvent::ValueChanged);
    onRunOperate();
}

// The Gdi functions are inherited; a pointer to a base class member converts to one of Volume.
const ScriptMember<Volume> Volume::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &Volume::get_VolumeProperty, &Volume::set_VolumeProperty},
    {1, MemberId::Hidden, &Volume::get_GdiProperty, &Volume::set_GdiProperty},
};

ScriptResult Volume::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult Volume::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult Volume::get_VolumeProperty(int, const CVarArrayX &, VariantX &value)
{
    // Text that isn't a whole number reads as 0.
    value = VariantX(getContentString(false).toInt());
    return ScriptResult::Done;
}

ScriptResult Volume::set_VolumeProperty(int, const CVarArrayX &, const VariantX &value)
{
    setContentString(value.toStringX(), true);
    return ScriptResult::Done;
}

} // namespace

class tst_ExampleWidget : public QObject
{
    Q_OBJECT

private slots:
    void slide();
};

void tst_ExampleWidget::slide()
{
    RuntimeClasses::add<Volume>(9001);
    RecordClasses::add<VolumeAttrib>(9002);
    TestForm form;
    sample::WidgetOf<sample::InputScndAttrib> written(9001);
    written.rect = {20, 20, 200, 40};
    written.attrib.id = 9002;
    // Writes the limit behind the base fields, where VolumeAttrib::serialize reads it.
    written.attrib.more = [](sample::Archive &record) { record.int32(10); };
    auto *volume = form.add<Volume>(written);
    volume->setProperty(203, {}, 5);
    VariantX value;
    volume->getProperty(203, {}, value);
    QCOMPARE(value.toInt(), 5);
    // Lets the widget draw, so the slider stands at 5 of 10, the middle, before the drag. Moving
    // 200 along a control 200 wide then overshoots the end, and the value stops at 10.
    form.bench.step();
    form.bench.drag(volume->getAtomView()->views().front(), {200, 0}); // from the middle to the end
    QCOMPARE(volume->getContentString(false), "10");
    QVERIFY(form.raisedCount(98) > 0);
}

static const TestCase s_case = testCase<tst_ExampleWidget>();
#include "tst_ExampleWidget.moc"
