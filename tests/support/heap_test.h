// A test of title code that allocates memory: the title's default heap is there, and the test's thread is known.
#pragma once

#include "support/title_test.h"
#include "title/system/heap.h"

class HeapTest : public TitleTest {
  protected:
    void SetUp() override;
    void TearDown() override;

    /// Starts the cache of asset files, and returns when its loader thread is ready.
    static void start_resource_cache();

    static Ptr<title::TitleHeap> heap() { return *Ptr<Ptr<title::TitleHeap>>{0x36D8E8u}; }
};
