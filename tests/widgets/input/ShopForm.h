#pragma once

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/widget/CAtom.h"
#include "foundation/dialogs/DialogView.h"
#include "foundation/io/FileLib.h"
#include "samples/App.h"
#include "samples/writer/Files.h"
#include "support/TestForm.h"

// An open form with the database of the sample shop.
class ShopForm : public TestForm
{
public:
    explicit ShopForm(sample::Form form) : TestForm(std::move(form))
    {
        FileLib::makeFile(path(), sample::makeDatabase(sample::readFile("customers/shop.sql")));
        const auto source = std::make_shared<DataSourceInfo>("D", "", "shop.db", "SHOP", "", DataSourceInfo::Sqlite, 0);
        source->setDbFullPath(path());
        appSetting->setDataSourceInfo(0, source);
        document->initDbIndexToKeyArray();
        open();
    }

    // The dialog that a tap on the widget opens, on the screen. nullptr: it opens none.
    DialogView *dialogOf(const QString &name)
    {
        bench.step(0.5);
        bench.tap(document->getAtomByVaName(name)->getAtomView());
        return dialog();
    }
    DialogView *dialog()
    {
        const auto &shown = screen.screen()->view()->views();
        auto *dialog = shown.empty() ? nullptr : dynamic_cast<DialogView *>(shown.back());
        if (dialog)
            bench.screen().insert(dialog);
        bench.step();
        return dialog;
    }
    QString text(const QString &name) const { return document->getAtomByVaName(name)->getContentString(false); }

private:
    QString path() const { return m_folder.filePath("shop.db"); }

    QTemporaryDir m_folder;
};
