#include "Row.h"

#include "engine/app/AppSetting.h"
#include "engine/app/ModelLoader.h"
#include "platform/core/Clock.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/Shapes.h"
#include "support/TestForm.h"
#include "widgets/input/InputClasses.h"
#include "widgets/shape/ShapeClasses.h"

#include <QApplication>
#include <QUiLoader>
#include <QWidget>

// Opening a form file beside opening a ".ui" file with as many widgets of the same kinds, places and texts.
namespace {

constexpr int s_rowCount = 60;
constexpr QSize s_cell(78, 14);
constexpr QSize s_size(5 * s_cell.width(), s_rowCount *s_cell.height());

QRect cell(int row, int column)
{
    return {QPoint(column * s_cell.width(), row * s_cell.height()), s_cell};
}

sample::Form ownForm()
{
    sample::Form form("Customers");
    form.page().look.size = s_size;
    form.frame.size = {s_size.width(), s_size.height() + form.frame.navigationHeight};
    for (int row = 0; row < s_rowCount; ++row) {
        const QString number = QString::number(row);
        form.add<sample::Square>("LABEL" + number, cell(row, 0)).attrib.title = "Name " + number;
        form.add<sample::Input>("INPUT" + number, cell(row, 1)).attrib.borderStyle = 1;
        form.add<sample::Check>("CHECK" + number, cell(row, 2)).attrib.title = "Paid";
        auto &combo = form.add<sample::Combo>("COMBO" + number, cell(row, 3));
        combo.attrib.memory = {"Seoul", "Busan"};
        combo.attrib.borderStyle = 1;
        form.add<sample::Action>("SAVE" + number, cell(row, 4)).attrib.title = "Save " + number;
    }
    return form;
}

QString property(const QString &name, const QString &text)
{
    return QStringLiteral("<property name=\"%1\"><string>%2</string></property>").arg(name, text);
}

QByteArray otherForm()
{
    QString xml = QStringLiteral("<ui version=\"4.0\"><class>Form</class><widget class=\"QWidget\" name=\"Form\">");
    for (int row = 0; row < s_rowCount; ++row) {
        auto add = [&, column = 0](const QString &kind, const QString &content) mutable {
            const QRect place = cell(row, column++);
            xml += QStringLiteral("<widget class=\"%1\" name=\"%1%2\"><property name=\"geometry\"><rect><x>%3</x>"
                                  "<y>%4</y><width>%5</width><height>%6</height></rect></property>")
                       .arg(kind)
                       .arg(row)
                       .arg(place.x())
                       .arg(place.y())
                       .arg(place.width())
                       .arg(place.height());
            xml += content + "</widget>";
        };
        const QString number = QString::number(row);
        add("QLabel", property("text", "Name " + number));
        add("QLineEdit", {});
        add("QCheckBox", property("text", "Paid"));
        add("QComboBox", "<property name=\"currentIndex\"><number>-1</number></property><item>" +
                             property("text", "Seoul") + "</item><item>" + property("text", "Busan") + "</item>");
        add("QPushButton", property("text", "Save " + number));
    }
    return (xml + "</widget></ui>").toUtf8();
}

QString written(const QString &path, const QByteArray &bytes)
{
    QFile file(path);
    if (!file.open(QIODevice::WriteOnly) || file.write(bytes) != bytes.size())
        qFatal("%s cannot be written", qPrintable(path));
    return path;
}

double openedForm()
{
    TestForm::registerClasses();
    registerInputClasses();
    registerShapeClasses();
    plat::Bench bench;
    const QTemporaryDir folder;
    const QString ownPath = written(folder.filePath("form.QPM"), ownForm().file());
    const QString otherPath = written(folder.filePath("form.ui"), otherForm());

    // Both open their forms in windows that are on the screen already.
    QWidget window;
    window.show();
    plat::Screen::open();
    for (QWidget *shown : QApplication::topLevelWidgets())
        shown->resize(bench.screen().bounds().size().toSize());
    QApplication::processEvents();

    TestScreen screen;
    const auto setting = std::make_shared<AppSetting>();
    std::shared_ptr<VudirERer> document;
    QUiLoader loader;
    std::unique_ptr<QWidget> widget;
    const auto own = [&] {
        document = ModelLoader().load(ownPath, setting);
        document->setUIViewController(&screen);
        document->initDocQueryMgr();
        document->setUIView(bench.screen().add<plat::View>(QRectF({0, 0}, s_size)), 0);
        document->setRunmode();
        document->onLoad({}, nullptr);
        plat::Clock::step(0.1); // with all frames until it stands still
    };
    const auto other = [&] {
        QFile file(otherPath);
        file.open(QIODevice::ReadOnly);
        widget.reset(loader.load(&file, &window));
        widget->resize(s_size);
        widget->show();
        window.repaint();
    };
    const auto close = [&] {
        document.reset();
        while (!bench.screen().views().empty())
            bench.screen().views().back()->remove();
        widget.reset();
        plat::Clock::step(0);
        QApplication::processEvents();
    };
    const double ratio = compare(own, other, close);
    close();
    return ratio;
}

const Row s_rows[] = {
    {"A form file of 300 widgets is opened, against QUiLoader", 1, openedForm, "x"},
};

} // namespace
