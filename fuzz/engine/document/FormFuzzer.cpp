#include "engine/document/LightDMTView.h"
#include "foundation/CArchiveX.h"
#include "foundation/GZipArchive.h"
#include "platform/Alert.h"
#include "platform/Clock.h"
#include "samples/customers/Customers.h"
#include "samples/hello/Hello.h"
#include "samples/menu/Gallery.h"
#include "support/Fuzzer.h"
#include "support/TestForm.h"
#include "widgets/container/ContainerClasses.h"
#include "widgets/input/InputClasses.h"
#include "widgets/shape/ShapeClasses.h"

// Reads damaged forms, opens what is left of them and touches it.
namespace {

QByteArrayList seeds()
{
    QByteArrayList all{sample::Form("Empty").content(), sample::helloForm().content(), sample::customerForm().content(),
                       sample::orderForm().content()};
    for (const QByteArray &file : sample::gallery().files) {
        const QByteArray content = GZipArchive::gzipInflateWithData(file);
        if (!content.isEmpty())
            all << content;
    }
    return all;
}

void open(const QByteArray &bytes, plat::Bench &bench)
{
    TestScreen screen;
    const auto document = std::make_shared<VudirERer>();
    document->setAppSetting(std::make_shared<AppSetting>());
    CArchiveX archive(bytes);
    archive.serializeVersionMap();
    document->serialize(archive);
    if (!document->isReadable() || !document->getFirstView())
        return;
    document->setUIViewController(&screen);
    document->initDocQueryMgr();
    document->setUIView(&bench.screen(), 0);
    Fuzzer::limited([&] { document->initScript(); });
    document->setRunmode();
    Fuzzer::limited([&] { document->onLoad({}, nullptr); });
    Fuzzer::limited([&] { bench.step(0.5); });
    for (const int y : {50, 150, 250, 350}) {
        Fuzzer::limited([&] {
            plat::Screen::press({200, double(y)});
            bench.step(0.1);
            plat::Screen::release();
            bench.step(0.1);
        });
    }
}

} // namespace

extern "C" int LLVMFuzzerInitialize(int *argc, char ***argv)
{
    registerContainerClasses();
    registerInputClasses();
    registerShapeClasses();
    Fuzzer::start(*argc, *argv, seeds);
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const unsigned char *data, std::size_t size)
{
    static plat::Bench bench;
    open(QByteArray(reinterpret_cast<const char *>(data), qsizetype(size)), bench);
    for (int i = 0; i < 20 && plat::shownAlert(); ++i)
        Fuzzer::limited([] { plat::answer(0); });
    plat::Screen::cancel();
    while (!bench.screen().views().empty())
        bench.screen().views().back()->remove();
    Fuzzer::limited([] { plat::Clock::step(1); }); // what the closed form had put off
    return 0;
}
