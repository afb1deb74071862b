# make run | dev | test | random | bench | build-cost | format: each works in a fresh clone. Tools and
# libraries: packages.txt.

.PHONY: run dev test random bench build-cost format packages
.DEFAULT_GOAL := run

# In a copied or renamed checkout, the build folders still refer to the old one. Remove them.
$(shell for link in build/*/source; do [ ! -h "$$link" ] || [ "$$link" -ef . ] || rm -rf "$${link%/source}"; done)

packages:
	@cmake/install-packages

build/%/build.ninja: | packages
	@cmake --preset $* >build/$*.log 2>&1 || { cat build/$*.log; exit 1; }

run: packages
	@mkdir -p build
	@$(MAKE) --no-print-directory build/release/build.ninja
	@ninja -C build/release app server
	@cmake/play build/release $(ARGS)

# Runs the game with the developers' tools: F1 opens their menu.
dev: packages
	@mkdir -p build
	@$(MAKE) --no-print-directory build/release/build.ninja
	@ninja -C build/release dev server
	@PROGRAM=dev cmake/play build/release $(ARGS)

test: packages
	@mkdir -p build
	@$(MAKE) --no-print-directory build/test/build.ninja
	@ninja -C build/test
	@cd build/test && ctest --output-on-failure -j$$(nproc)

# Plays at random, for longer than `make test` does: make random SEED=7 ACTIONS=20000. The diary of the
# actions is build/random/7.txt.
random: packages
	@mkdir -p build
	@$(MAKE) --no-print-directory build/test/build.ninja
	@ninja -C build/test test-game
	@RANDOM_SEED=$(or $(SEED),1) RANDOM_ACTIONS=$(or $(ACTIONS),20000) ctest --test-dir build/test -R RandomPlayer --verbose

bench: packages
	@mkdir -p build
	@$(MAKE) --no-print-directory build/release/build.ninja
	@ninja -C build/release benchmarks
	@build/release/benchmarks $(ARGS)

# Measures the time of the compiler, by building everything twice from scratch. This takes longer than all
# benchmarks.
build-cost: packages
	@mkdir -p build
	@cmake/measure-build

format: packages
	@git ls-files -co --exclude-standard '*.h' '*.cpp' | xargs clang-format-19 -i
