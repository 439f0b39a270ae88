/*
 * Gives the tests of web widgets a form whose app "web" has a folder on disk, and short ways to
 * drive a widget's page, properties and actions. The constructor names the app and makes its
 * folder, so files that putInApp writes later lie where the app looks for its own. Calls that
 * change something let the form settle afterwards, while read settles before it asks the page, so
 * a test can chain them without waiting itself.
 */
#pragma once

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/widget/CAtom.h"
#include "foundation/io/FileLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/WebView.h"
#include "samples/widgets/WebPages.h"
#include "support/DeviceFiles.h"
#include "support/TestForm.h"
#include "support/ViewsIn.h"

#include <QBuffer>
#include <QDir>

// A form of an app that has a folder, with what tests of web widgets need.
class WebForm : public TestForm
{
public:
    explicit WebForm(sample::Form form = sample::Form("Test")) : TestForm(std::move(form))
    {
        appSetting->setAppId("web");
        QDir().mkpath(AppManager::getAppsPath() + "/web/assets/model_archive");
    }

    static QString put(const QString &path, const QByteArray &bytes)
    {
        QDir().mkpath(path.section('/', 0, -2));
        FileLib::makeFile(path, bytes);
        return path;
    }
    static QString putInApp(const QString &name, const QByteArray &bytes)
    {
        return put(AppManager::getModelRootPath("web") + '/' + name, bytes);
    }
    static QByteArray picture()
    {
        // The odd size is a mark: tests compare naturalHeight with 300 to tell that this very
        // picture has loaded, and 0 means that none has.
        QImage image(7, 300, QImage::Format_RGB32);
        image.fill(Qt::red);
        QBuffer buffer;
        image.save(&buffer, "PNG");
        return buffer.data();
    }

    void settle() // one thing leads to the next
    {
        // One round is not enough where a loaded page sends a message whose answer starts further
        // work in the page.
        for (int i = 0; i < 3; ++i) {
            bench.step();
            bench.settle();
        }
    }
    QVariant read(CAtom *widget, const QString &script)
    {
        settle();
        return viewIn<plat::WebView>(widget->getAtomView())->read(script);
    }
    void run(CAtom *widget, const QString &script)
    {
        // Unlike read, this doesn't settle first, so a script needs a page that has already
        // loaded.
        viewIn<plat::WebView>(widget->getAtomView())->run(script);
        settle();
    }
    static QString get(CAtom *widget, int id)
    {
        VariantX value;
        widget->getProperty(id, CVarArrayX::arguments({}), value);
        return value.toStringX();
    }
    void set(CAtom *widget, int id, const VariantX &value)
    {
        widget->setProperty(id, CVarArrayX::arguments({}), value);
        settle();
    }
    ScriptResult act(CAtom *widget, int id, std::initializer_list<VariantX> arguments)
    {
        VariantX value;
        const ScriptResult result = widget->action(id, CVarArrayX::arguments(arguments), value);
        settle();
        return result;
    }
};
